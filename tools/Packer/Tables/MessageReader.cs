/*
 * Turns parsed JSON into message objects by reflection. Read makes an object and recurses into the
 * property named by each JSON member, while Fill does the same for the items of an array. Both
 * extend the path as they descend, and the root's path is "".
 */
using System.Collections;
using System.Text.Json;

namespace Packer.Tables;

/// <summary>
/// Reads messages from JSON that uses the schema's field names. A mismatch throws an error with its path, such as "list[3].a.a14".
/// </summary>
static class MessageReader
{
    public static object Read(Type type, JsonElement json, string place)
    {
        // The kind is checked first because TryGetInt32 throws on anything but a number; 2.5 and
        // 3000000000 end in Misfit.
        if (type == typeof(int))
            return json.ValueKind == JsonValueKind.Number && json.TryGetInt32(out var number)
                ? number
                : throw Misfit(json, place, "a whole number");
        if (type == typeof(string)) return json.ValueKind == JsonValueKind.String ? json.GetString()! : throw Misfit(json, place, "a text");
        if (json.ValueKind != JsonValueKind.Object) throw Misfit(json, place, "{ }");
        var message = Activator.CreateInstance(type)!;
        var names = new HashSet<string>();
        foreach (var member in json.EnumerateObject())
        {
            var at = place == "" ? member.Name : $"{place}.{member.Name}";
            var field = type.GetProperty(member.Name) ?? throw new FormatException($"{at}: {type.Name} has no such field");
            // EnumerateObject yields repeated names too, so a second value would replace the
            // first, or lengthen its list.
            if (!names.Add(member.Name)) throw new FormatException($"{at} stands there twice");
            // A list that the new message already holds is filled in place, without a setter.
            if (field.GetValue(message) is IList list) Fill(list, field.PropertyType.GenericTypeArguments[0], member.Value, at);
            else field.SetValue(message, Read(field.PropertyType, member.Value, at));
        }
        return message;
    }

    static void Fill(IList list, Type type, JsonElement json, string place)
    {
        if (json.ValueKind != JsonValueKind.Array) throw Misfit(json, place, "[ ]");
        // Count is read before Add, so an empty list's first item is "[0]".
        foreach (var item in json.EnumerateArray()) list.Add(Read(type, item, $"{place}[{list.Count}]"));
    }

    static FormatException Misfit(JsonElement json, string place, string needed)
    {
        var text = json.GetRawText();
        return new($"{(place == "" ? "the file" : place)} needs {needed}, not {(text.Length > 50 ? text[..50] + "…" : text)}");
    }
}
