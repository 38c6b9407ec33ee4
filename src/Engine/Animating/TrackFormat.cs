using System.Numerics;
using System.Text.Json;
using Engine.Content;
using Engine.Settings;

namespace Engine.Animating;

/// <summary>
/// Reads a track from a clip file. Values are written as in templates:
/// { "Path": "body/arm", "Member": "Transform.LocalRotation", "Keys": [[0, [0, 0, 0]], [0.5, [0, 0, 90]]] }
/// With "Steps": true, each value holds until the next key.
/// </summary>
sealed class TrackFormat : ValueFormat<AnimationTrack>
{
    protected override AnimationTrack Read(JsonElement json, TemplateReader? template)
    {
        if (json.ValueKind != JsonValueKind.Object || !json.TryGetProperty("Member", out var member)
            || !json.TryGetProperty("Keys", out var keys))
            throw new FormatException("needs { \"Path\", \"Member\", \"Keys\" }");
        var channel = Channel.Find(member.ToString());
        var times = new float[keys.GetArrayLength()];
        var values = new Vector4[times.Length];
        for (var i = 0; i < times.Length; i++)
        {
            if (keys[i].ValueKind != JsonValueKind.Array || keys[i].GetArrayLength() != 2)
                throw new FormatException($"Keys: item {i} needs [time, value]");
            times[i] = ValueFormats.Get<float>().ReadOrNull(keys[i][0], null);
            values[i] = channel.Read(keys[i][1]);
        }
        var shape = json.TryGetProperty("Steps", out var steps) && steps.GetBoolean() ? KeyShape.Steps : KeyShape.Linear;
        return new AnimationTrack(json.TryGetProperty("Path", out var path) ? path.ToString() : "", member.ToString(),
            shape, times, values);
    }

    /// <summary>Tracks are checked when they are loaded, because only the main thread may look up their channels.</summary>
    protected override void Check(JsonElement json, IReferenceCheck references) { }
}
