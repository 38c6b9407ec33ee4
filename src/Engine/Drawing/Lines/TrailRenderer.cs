using System.Numerics;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Drawing.Lines;

/// <summary>
/// Draws a strip along the way that its object has moved. The strip starts at the object. Deactivating the object clears it.
/// </summary>
public sealed class TrailRenderer : StripRenderer
{
    readonly List<(Vector3 Position, double Time)> _marks = new(32);          // oldest first

    /// <summary>How long the trail stays at a place, in scaled seconds.</summary>
    [Setting] public float Lifetime { get; set; } = 1;

    /// <summary>The distance that the object must move before the trail gets a new point.</summary>
    [Setting] public float Spacing { get; set; } = 0.1f;

    /// <summary>Call it after putting the object elsewhere, or the trail leads there from the old place.</summary>
    public void Clear() => _marks.Clear();

    private protected override void OnActivity(bool active) => Clear();

    protected internal override void LateStep()
    {
        var position = Transform.Position;
        if (_marks.Count == 0 || Vector3.Distance(_marks[^1].Position, position) >= Spacing) _marks.Add((position, Clock.Time));
        var oldest = Clock.Time - Lifetime;
        while (_marks.Count > 1 && _marks[1].Time <= oldest) _marks.RemoveAt(0);
        if (_marks[0].Time >= oldest) return;
        // The tail slides towards the next point, so that the trail shortens smoothly.
        var tail = _marks[0];
        var next = _marks.Count > 1 ? _marks[1] : (Position: position, Clock.Time);
        _marks[0] = (Vector3.Lerp(tail.Position, next.Position, (float)((oldest - tail.Time) / (next.Time - tail.Time))), oldest);
    }

    private protected override void UpdatePath()
    {
        Path.Clear();
        Append(Transform.Position);
        for (var i = _marks.Count - 1; i >= 0; i--) Append(_marks[i].Position);
    }
}
