namespace Engine.Tweens;

/// <summary>The handle of a row of tweens and callbacks. To be filled in the call that starts it.</summary>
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

    /// <summary>Runs when all before it are over.</summary>
    public Sequence Append(Tween tween) => Add(tween, false);

    /// <summary>Runs beside the one before it.</summary>
    public Sequence Join(Tween tween) => Add(tween, true);

    public Sequence Append(Action callback) => Append(Tween.Feed(0f, 0f, 0, static _ => { }).OnComplete(callback));

    Sequence Add(Tween tween, bool withLast)
    {
        if (_whole.Running is RunningSequence sequence && tween.Running is { } part) sequence.Add(part, withLast);
        return this;
    }
}
