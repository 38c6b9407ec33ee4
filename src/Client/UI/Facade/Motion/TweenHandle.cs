using Client.Common;
using Engine.Tweens;

namespace Client.UI.Facade;

/// <summary>
/// A tween as the facade hands it to scripts. Calls after its end do nothing. A reload kills those that were given a callback.
/// </summary>
sealed class TweenHandle(Tween tween)
{
    static readonly List<Tween> s_withCallbacks = [];

    public bool IsActive => tween.IsActive;

    public static implicit operator TweenHandle(Tween tween) => new(tween);

    /// <param name="ease">An ease code: 0 is the default, 1 linear, and so on in the order of Ease.</param>
    public TweenHandle SetEase(int ease) => After(tween.SetEase((Ease)ease));

    public TweenHandle SetDelay(float seconds) => After(tween.SetDelay(seconds));

    /// <summary>A count of -1 repeats for ever.</summary>
    public TweenHandle SetLoops(int count, bool thereAndBack = false) => After(tween.SetLoops(count, thereAndBack));

    public TweenHandle SetUnscaled() => After(tween.SetUnscaled());

    public TweenHandle OnUpdate(Action callback) => After(EndAtReload(tween.OnUpdate(() => callback.CallAll(nameof(OnUpdate)))));

    public TweenHandle OnComplete(Action callback) => After(EndAtReload(tween.OnComplete(() => callback.CallAll(nameof(OnComplete)))));

    /// <summary>With complete, the tween first jumps to its end and runs its OnComplete callbacks.</summary>
    public void Kill(bool complete = false)
    {
        if (complete) tween.Complete();
        else tween.Kill();
    }

    /// <summary>Marks a tween that calls a script function, which it must not do once that script's environment is gone.</summary>
    internal static Tween EndAtReload(Tween scripted)
    {
        s_withCallbacks.RemoveAll(static known => !known.IsActive);
        s_withCallbacks.Add(scripted);
        return scripted;
    }

    internal static void KillScripted()
    {
        foreach (var scripted in s_withCallbacks.ToArray()) scripted.Kill();
        s_withCallbacks.Clear();
    }

    /// <summary>Lets a setter configure the tween and return the handle in one expression, so that scripts can chain calls.</summary>
    TweenHandle After(Tween _) => this;
}
