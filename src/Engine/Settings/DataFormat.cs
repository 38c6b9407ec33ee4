/*
 * Reads, checks and copies a data object member by member through the settings that SettingTable
 * finds in its class.
 */
using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>The format of a small data class. Values are deep-copied when a tree is copied.</summary>
sealed class DataFormat<T> : ValueFormat<T> where T : class, new()
{
    public override bool IsPlain => false;

    public override T Copy(T value, TreeCopier copier)
    {
        if (value is null) return null!;
        var copy = new T();
        foreach (var setting in SettingTable.Of(typeof(T)).All) setting.Copy(value, copy, copier);
        return copy;
    }

    protected override T Read(JsonElement json, TemplateReader? template)
    {
        // Members that the JSON leaves out keep the values that the constructor gave them.
        var value = new T();
        Each(json, (setting, member) => setting.Read(value, member, template));
        return value;
    }

    protected override void Check(JsonElement json, IReferenceCheck references) =>
        Each(json, (setting, member) => setting.Check(member, references));

    static void Each(JsonElement json, Action<Setting, JsonElement> read)
    {
        if (json.ValueKind != JsonValueKind.Object) throw new FormatException($"needs {{ }}, not {json.GetRawText()}");
        // Looked up on use, not in the constructor: building the table asks ValueFormats for the
        // members' formats, which would recurse without end for a class that holds a list of
        // itself.
        var settings = SettingTable.Of(typeof(T));
        foreach (var member in json.EnumerateObject())
        {
            var setting = settings.Find(member.Name) ?? throw new FormatException($"has no '{member.Name}', only {settings.Names}");
            try
            {
                read(setting, member.Value);
            }
            catch (FormatException e)
            {
                // Puts the member in front, so an error deep inside reads like "points: item 1:
                // needs a number, not true".
                throw new FormatException($"{member.Name}: {e.Message}", e);
            }
        }
    }
}
