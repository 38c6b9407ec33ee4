/*
 * Turns a tree of scene objects into indented JSON text in UTF-8. Write starts at the root, and
 * WriteObject recurses through the children, appending to one shared buffer. Members keeps the
 * settings whose text differs from that of a fresh instance, which DefaultsOf caches by type.
 * Value picks the notation for a type and comes back to Members for data classes. The buffer is
 * never cleared, so each Write needs a new instance.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.Settings;
using Engine.Tweens;
using Engine.UI.Layout;

namespace Engine.Content;

/// <summary>
/// The reverse of TemplateReader. It writes the settings that differ from their defaults, one component to a line, and the same tree
/// always gives the same bytes. Numbers keep four decimals, and colours eight bits.
/// </summary>
sealed class TemplateWriter(SceneObject root, Func<Asset, string?>? nameOf)
{
    const string Null = "null";

    readonly StringBuilder _text = new();

    /// <summary>For each class, its settings as a new instance has them.</summary>
    readonly Dictionary<Type, string[]> _defaults = [];

    public byte[] Write()
    {
        WriteObject(root, "");
        return Encoding.UTF8.GetBytes(_text.Append('\n').ToString());
    }

    /// <summary>
    /// Ends without a line break, so that the caller can add a comma or close its list. A child on
    /// its parent's layer omits the layer; the root is compared with the default one.
    /// </summary>
    void WriteObject(SceneObject item, string indent)
    {
        var inner = indent + "  ";
        // The name is written even if empty, so what follows can start with a comma without
        // checking whether it comes first.
        _text.Append(indent).Append("{\n").Append(inner).Append("\"name\": ").Append(Quoted(item.Name));
        if (item.Layer != (item == root ? Layers.Default : item.Transform.Parent!.SceneObject.Layer))
            _text.Append(", \"layer\": ").Append(item.Layer);
        if (item.Tag != default) _text.Append(", \"tag\": ").Append(Quoted(item.Tag.ToString()));
        if (!item.Active) _text.Append(", \"active\": false");
        if (item.SurvivesSceneSwitch) _text.Append(", \"survives\": true");

        // Components of one type share a key, since a JSON key should occur only once. One
        // component gives an object, several give a list: A, B, A becomes A with two entries, then
        // B.
        foreach (var alike in item.Components.GroupBy(static component => component.GetType()))
        {
            var type = alike.Key;
            var written = alike.Select(Members).ToList();
            // The short name serves only if looking it up finds this very type.
            var name = ComponentTypes.Find(type.Name) == type ? type.Name : type.FullName!;
            _text.Append(",\n").Append(inner).Append(Quoted(name)).Append(": ").Append(written is [var only] ? only : List(written));
        }

        foreach (var (index, child) in item.Transform.ChildList.Index())
        {
            _text.Append(index == 0 ? $",\n{inner}\"children\": [\n" : ",\n");
            WriteObject(child.SceneObject, inner + "  ");
        }
        if (item.Transform.ChildCount > 0) _text.Append('\n').Append(inner).Append(']');
        _text.Append('\n').Append(indent).Append('}');
    }

    /// <summary>The settings of a component, or the members of a data class.</summary>
    string Members(object owner)
    {
        var settings = SettingTable.Of(owner.GetType()).All;
        var defaults = DefaultsOf(owner.GetType());
        var members = new List<string>();
        for (var i = 0; i < settings.Length; i++)
        {
            var name = settings[i].Name;
            try
            {
                var value = ValueOf(settings[i], owner);
                // Compares texts, not values, so a float of 0.00001 equals a default of 0. A
                // result from MustWrite overrules this: a rectangle at depth 5 writes both
                // positions, even where one has its default.
                if (MustWrite(owner, name) ?? value != defaults[i]) members.Add($"{Quoted(name)}: {value}");
            }
            catch (FormatException e) when (owner is Component component)
            {
                // A failure within a data class isn't caught there. It rises to the component that
                // holds it, where the object's path is known.
                throw new FormatException($"'{component.SceneObject.Path}', {owner.GetType().Name}.{name}: {e.Message}", e);
            }
        }
        return members.Count == 0 ? "{}" : $"{{ {string.Join(", ", members)} }}";
    }

    /// <summary>
    /// A rectangle's position follows from its anchors, so it is written only for its depth. Reading it changes the anchored position.
    /// </summary>
    static bool? MustWrite(object owner, string setting) => (owner, setting) switch
    {
        (RectTransform rect, nameof(rect.LocalPosition)) => rect.LocalPosition.Z != 0,
        (RectTransform { LocalPosition.Z: not 0 }, nameof(RectTransform.AnchoredPosition)) => true,
        _ => null,
    };

    string[] DefaultsOf(Type type)
    {
        if (_defaults.TryGetValue(type, out var known)) return known;
        var fresh = Activator.CreateInstance(type, nonPublic: true)!;
        // A component is read while it sits on a temporary object. A transform becomes that
        // object's own through the constructor; others are attached afterwards.
        var holder = fresh is Component ? new SceneObject("default", null, asleep: true, fresh as Transform ?? new RectTransform()) : null;
        if (fresh is Component component and not Transform) holder!.Attach(component);
        // Made before the holder is destroyed, and in the table's order, because Members compares
        // by index.
        known = [.. SettingTable.Of(type).All.ToArray().Select(setting => ValueOf(setting, fresh))];
        _defaults[type] = known;
        holder?.DestroyNow();
        return known;
    }

    /// <summary>A renderer's empty material slots read as the standard material, which has no file; they are written as empty.</summary>
    string ValueOf(Setting setting, object owner) =>
        Value(owner is Renderer renderer && setting.Name == nameof(Renderer.SharedMaterials)
            ? renderer.MaterialSlots
            : setting.GetBoxed(owner));

    /// <summary>
    /// The first arm precedes the type tests, so what is no longer alive becomes null and not a
    /// reference. Only floats are rounded to four decimals; a double keeps its digits. Angles get
    /// two: 45.128 gives 45.13.
    /// </summary>
    string Value(object? value) => value switch
    {
        _ when !value.IsAlive() => Null,
        string text => Quoted(text),
        bool flag => flag ? "true" : "false",
        float number => Number(number),
        Enum or Tag => Quoted(value.ToString()!),
        int or long or uint or short or byte or double => ((IFormattable)value).ToString(null, CultureInfo.InvariantCulture),
        Vector2 v => Numbers(v.X, v.Y),
        Vector3 v => Numbers(v.X, v.Y, v.Z),
        Vector4 v => Numbers(v.X, v.Y, v.Z, v.W),
        Quaternion rotation => Value(Vector3.Round(Maths.ToEuler(rotation) * 100) / 100),
        Rect r => Numbers(r.X, r.Y, r.Width, r.Height),
        MinMax range => Numbers(range.Min, range.Max),
        Color color => Value((Color32)color),
        Color32 c => $"\"#{c.R:x2}{c.G:x2}{c.B:x2}{c.A:x2}\"",
        AnimationCurve curve => List(curve.KeyList.Select(static k => Numbers(k.Time, k.Value, k.InTangent, k.OutTangent))),
        Gradient gradient => List(TimesOf(gradient).Select(time => $"[{Number(time)}, {Value(gradient.Evaluate(time))}]")),
        SceneObject item => Reference(item.Transform),
        Component component => Reference(component.Transform),
        Asset asset => Reference(asset),
        IList items => List(items.Cast<object?>().Select(Value)),
        _ => Members(value),
    };

    string Reference(Transform item)
    {
        if (!item.IsBelow(root.Transform)) throw new FormatException($"'{item.SceneObject.Path}' lies outside the template");
        var path = TemplatePath.Of(root.Transform, item);
        // Looks the path up again, so one that leads elsewhere fails now and not on loading.
        return TemplatePath.Find(root.Transform, path) == item
            ? Quoted(path)
            : throw new FormatException($"the path \"{path}\" wouldn't lead to its object; a name on it is empty or holds \"/\" or \"#\"");
    }

    string Reference(Asset asset)
    {
        string? name;
        if (asset is Sprite { AtlasTag: { } tag }) name = $"atlas:{tag}/{asset.Name}";
        else if (asset.File is { Folder.IsBundle: false } file) name = file.Path;
        else name = nameOf?.Invoke(asset);
        if (name is null) throw new FormatException($"{asset} has no name under which it could be loaded");
        // An empty name isn't an error like a missing one; it is written as null.
        return name == "" ? Null : Quoted(name);
    }

    /// <summary>
    /// Merges the times of both kinds of key: colours at 0 and 1 with alphas at 0 and 0.5 give 0,
    /// 0.5, 1.
    /// </summary>
    static IEnumerable<float> TimesOf(Gradient gradient) =>
        gradient.ColorKeys.ToArray().Select(static k => k.Time).Union(gradient.AlphaKeys.ToArray().Select(static k => k.Time)).Order();

    /// <summary>Adding 0 turns a negative zero into a plain one.</summary>
    static string Number(float number)
    {
        if (!float.IsFinite(number)) throw new FormatException("only finite numbers can be written");
        // For example, 1.23456 becomes 1.2346. Without the added 0, -0.00001 would give "-0" and
        // differ from a default of "0".
        var rounded = (float)Math.Round(number, 4) + 0f;
        return rounded.ToString(CultureInfo.InvariantCulture);
    }

    static string Numbers(params float[] numbers) => List(numbers.Select(Number));

    static string List(IEnumerable<string> items) => $"[{string.Join(", ", items)}]";

    /// <summary>
    /// Escapes quotes, backslashes and control characters, but leaves most other letters readable.
    /// </summary>
    static string Quoted(string text) => $"\"{JsonEncodedText.Encode(text, JavaScriptEncoder.UnsafeRelaxedJsonEscaping)}\"";
}
