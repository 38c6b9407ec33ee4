using System.Runtime.InteropServices;

namespace Engine.Tweens;

/// <summary>The state of a running sequence. It steps its child tweens on its own timeline.</summary>
sealed class RunningSequence : RunningTween
{
    struct Part
    {
        public RunningTween Tween;
        public bool WithLast;
        public double Start;
    }

    readonly List<Part> _parts = [];

    /// <summary>
    /// Adds a child that starts with the previous one (withLast) or after all earlier ones. Ignored if it is already in a sequence.
    /// </summary>
    public void Add(RunningTween part, bool withLast)
    {
        if (TweenRunner.Remove(part)) _parts.Add(new Part { Tween = part, WithLast = withLast });
    }

    protected override void Begin()
    {
        double start = 0, end = 0;
        foreach (ref var part in CollectionsMarshal.AsSpan(_parts))
        {
            if (!part.WithLast) start = end;
            part.Start = start;
            end = Math.Max(end, start + part.Tween.Settings.Delay + part.Tween.Length);
        }
    }

    protected override bool Show(double time)
    {
        var atEnd = true;
        for (var i = 0; i < _parts.Count && !IsOver; i++)
        {
            var part = _parts[i];
            if (part.Start > time) return false;
            if (!part.Tween.IsOver) part.Tween.PlayTo(time - part.Start);
            atEnd &= part.Tween.IsOver;
        }
        return atEnd;
    }

    protected override void OnEnd()
    {
        foreach (var part in _parts) part.Tween.End();
    }

    public override bool EndIfOf(object target)
    {
        var hasEnded = false;
        foreach (var part in _parts) hasEnded |= part.Tween.EndIfOf(target);
        return hasEnded;
    }

    public override void Recycle()
    {
        foreach (var part in _parts) part.Tween.Recycle();
        _parts.Clear();
        base.Recycle();
    }
}
