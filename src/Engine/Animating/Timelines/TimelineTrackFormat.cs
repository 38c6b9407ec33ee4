/*
 * Turns a track's JSON object into an instance of the class that its "Kind" names, or checks such
 * an object. Read and Check share Each, which finds the class, creates a track and hands the other
 * members, in file order, to a callback together with their settings. Read's callback writes into
 * the track; Check's leaves it untouched, and the track is dropped.
 */
using System.Text.Json;
using Engine.Content;
using Engine.Objects;
using Engine.Settings;

namespace Engine.Animating.Timelines;

/// <summary>Reads a track as the class that its "Kind" names.</summary>
sealed class TimelineTrackFormat : ValueFormat<TimelineTrack>
{
    protected override TimelineTrack Read(JsonElement json, TemplateReader? template) =>
        Each(json, static (track, setting, value) => setting.Read(track, value, null));

    protected override void Check(JsonElement json, IReferenceCheck references) =>
        Each(json, (_, setting, value) => setting.Check(value, references));

    static TimelineTrack Each(JsonElement json, Action<TimelineTrack, Setting, JsonElement> read)
    {
        if (json.ValueKind != JsonValueKind.Object || !json.TryGetProperty("Kind", out var kind))
            throw new FormatException("needs { \"Kind\", \"Clips\" }");
        var name = json.TryGetProperty("Name", out var given) ? given : kind;
        // The pattern turns away null as well as abstract classes, since CreateInstance can make
        // neither.
        if (ComponentTypes.Find<TimelineTrack>(kind.ToString()) is not { IsAbstract: false } type)
            throw new FormatException($"track '{name}': there is no kind of track '{kind}'");
        var track = (TimelineTrack)Activator.CreateInstance(type)!;
        var settings = SettingTable.Of(type);
        foreach (var member in json.EnumerateObject())
        {
            try
            {
                if (member.Name != "Kind") read(track, settings.Require(member.Name), member.Value);
            }
            catch (FormatException e)
            {
                // Only a FormatException gains the track and member in its message; other
                // exceptions pass through unchanged.
                throw new FormatException($"track '{name}', {member.Name}: {e.Message}", e);
            }
        }
        return track;
    }
}
