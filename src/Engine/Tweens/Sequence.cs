namespace Engine.Tweens;

/// <summary>A handle to a sequence of tweens and callbacks. Add all its parts right after Start, before the first step.</summary>
public readonly record struct Sequence
{
    readonly Tween _whole;

    Sequence(Tween whole) => _whole = whole;

    public static Sequence Start()
    {
        var sequence = new RunningSequence();
        TweenRunner.Add(sequence);
        return new Sequence(new Tween(sequence));
    }

    public bool IsActive => _whole.IsActive;

    /// <summary>Ends it with all its tweens.</summary>
    public void Kill() => _whole.Kill();

    /// <summary>Adds a tween that starts when all earlier ones have ended.</summary>
    public Sequence Append(Tween tween) => Add(tween, false);

    /// <summary>Adds a tween that starts together with the previous one.</summary>
    public Sequence Join(Tween tween) => Add(tween, true);

    public Sequence Append(Action callback) => Append(Tween.Feed(0f, 0f, 0, static _ => { }).OnComplete(callback));

    Sequence Add(Tween tween, bool withLast)
    {
        if (_whole.Running is RunningSequence sequence && tween.Running is { } part) sequence.Add(part, withLast);
        return this;
    }
}
