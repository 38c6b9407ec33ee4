using System.Runtime.InteropServices;

namespace Engine.Tweens;

/// <summary>Steps its parts on its own time.</summary>
sealed class RunningSequence : RunningTween
{
    struct Part
    {
        public RunningTween Tween;
        public bool WithLast;
        public double Start;
    }

    readonly List<Part> _parts = [];

    /// <summary>Starts with the part before it, or when all before it are over. A part of this or another sequence stays where it is.</summary>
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
            end = Math.Max(end, start + part.Tween.Delay + part.Tween.Length);
        }
    }

    protected override bool Show(double time)
    {
        var atEnd = true;
        for (var i = 0; i < _parts.Count && !IsOver; i++)
        {
            var part = _parts[i];
            if (part.Start > time) return false;
            if (!part.Tween.IsOver) part.Tween.MoveTo(time - part.Start);
            atEnd &= part.Tween.IsOver;
        }
        return atEnd;
    }

    protected override void OnEnd()
    {
        foreach (var part in _parts) part.Tween.End();
    }

    public override void EndIfOf(object target)
    {
        foreach (var part in _parts) part.Tween.EndIfOf(target);
    }

    public override void Recycle()
    {
        foreach (var part in _parts) part.Tween.Recycle();
        _parts.Clear();
        base.Recycle();
    }
}
