using System.Text.Json;
using Engine.Objects;
using Engine.Settings;

namespace Engine.Content;

/// <summary>
/// Reads a node of a graph or a task of a tree: own keys begin with a small letter, and the one other key is a class with its settings.
/// </summary>
static class NamedClass
{
    /// <summary>Makes the object and sets its settings. Throws a FormatException that says what is wrong.</summary>
    public static T Read<T>(JsonElement json, params string[] ownKeys)
    {
        if (json.ValueKind != JsonValueKind.Object) throw new FormatException($"needs {{ }}, not {json.GetRawText()}");
        if (json.EnumerateObject().Where(member => !ownKeys.Contains(member.Name)).ToArray() is not [var named])
            throw new FormatException($"needs exactly one class beside the keys {string.Join(", ", ownKeys)}");
        if (named.Value.ValueKind != JsonValueKind.Object)
            throw new FormatException($"{named.Name} needs {{ }}, not {named.Value.GetRawText()}");

        var item = Create<T>(named.Name);
        foreach (var member in named.Value.EnumerateObject())
        {
            try
            {
                SettingTable.Of(item!.GetType()).Require(member.Name).Read(item, member.Value, null);
            }
            catch (FormatException e)
            {
                throw new FormatException($"{named.Name}.{member.Name}: {e.Message}", e);
            }
        }
        return item;
    }

    public static T Create<T>(string name) => ComponentTypes.Find<T>(name) is { IsAbstract: false } type
        ? (T)Activator.CreateInstance(type, true)!
        : throw new FormatException($"there is no class '{name}' of the kind {typeof(T).Name}");
}
