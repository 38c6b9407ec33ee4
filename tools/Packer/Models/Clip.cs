using System.Numerics;

namespace Packer.Models;

/// <summary>
/// An animation. Each bone has keys [time, x, y, z], through which the packer lays a smooth curve. Bones without keys rest.
/// </summary>
sealed record Clip(string Name)
{
    const int LongestSeconds = 600;

    public bool Loops { get; init; }

    /// <summary>
    /// If set, a bone without keys mirrors its twin, later by this share of the clip: 0 moves both sides alike, 0.5 in turn.
    /// </summary>
    public float? Mirror { get; init; }

    /// <summary>If set, the clip keys only this bone and those below it, for an animator's upper layer.</summary>
    public string? Only { get; init; }

    /// <summary>If set, the keys are those of this other clip, as the finished figure has it.</summary>
    public string? Like { get; init; }

    /// <summary>How much faster than the other clip a clip with Like plays.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>Euler angles.</summary>
    public Dictionary<string, float[][]> Turns { get; init; } = [];

    /// <summary>Offsets from the bone's place in the rest pose.</summary>
    public Dictionary<string, float[][]> Moves { get; init; } = [];

    internal float Length => Turns.Values.Concat(Moves.Values).Select(keys => keys[^1][0]).DefaultIfEmpty().Max();

    /// <summary>The bone's angles over time; null if it rests.</summary>
    internal Func<float, Vector3>? TurnOf(string bone)
    {
        if (Turns.TryGetValue(bone, out var keys)) return time => Evaluate(keys, time);
        if (Mirror is not { } delay || !Turns.TryGetValue(Bone.Twin(bone), out var twin)) return null;
        return time => Evaluate(twin, delay == 0 ? time : (time + delay * Length) % Length) * new Vector3(1, -1, -1);
    }

    internal Func<float, Vector3>? MoveOf(string bone) => Moves.TryGetValue(bone, out var keys) ? time => Evaluate(keys, time) : null;

    internal Clip WithKeysOf(Clip other)
    {
        var clip = other with { Name = Name, Only = Only ?? other.Only, Turns = Timed(other.Turns), Moves = Timed(other.Moves) };
        clip.Check();
        return clip;

        Dictionary<string, float[][]> Timed(Dictionary<string, float[][]> bones) =>
            bones.ToDictionary(bone => bone.Key,
                bone => Array.ConvertAll(bone.Value, key => new[] { key[0] / Speed, key[1], key[2], key[3] }));
    }

    internal void Check()
    {
        if (Speed <= 0) throw new FormatException($"clip '{Name}': its speed must be above 0");
        foreach (var (bone, keys) in Turns.Concat(Moves))
            if (keys.Length == 0 || keys.Any(key => key.Length != 4) || keys.Zip(keys.Skip(1)).Any(pair => pair.First[0] >= pair.Second[0]))
                throw new FormatException($"clip '{Name}': bone '{bone}' needs keys [time, x, y, z] with rising times");
        if (Turns.Concat(Moves).Any(bone => bone.Value[0][0] < 0) || Length > LongestSeconds)
            throw new FormatException($"clip '{Name}': its times must lie between 0 and {LongestSeconds}");
    }

    /// <summary>A cubic curve that doesn't overshoot its keys.</summary>
    Vector3 Evaluate(float[][] keys, float time)
    {
        var next = Array.FindIndex(keys, key => key[0] > time);
        if (next <= 0) return new Vector3(keys[next == 0 ? 0 : ^1].AsSpan(1));
        var length = keys[next][0] - keys[next - 1][0];
        var (from, slopeOut, slopeIn, to) = Engine.Tweens.Keys.Weights((time - keys[next - 1][0]) / length, length);
        var value = Vector3.Zero;
        for (var axis = 1; axis <= 3; axis++)
            value[axis - 1] = from * keys[next - 1][axis] + slopeOut * Slope(keys, next - 1, axis) + slopeIn * Slope(keys, next, axis)
                + to * keys[next][axis];
        return value;
    }

    float Slope(float[][] keys, int index, int axis)
    {
        var last = keys.Length - 1;
        if (!Loops && (index == 0 || index == last)) return 0;
        float before = Rise(index == 0 ? last : index), after = Rise(index == last ? 1 : index + 1);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);

        float Rise(int to) => (keys[to][axis] - keys[to - 1][axis]) / (keys[to][0] - keys[to - 1][0]);
    }
}
