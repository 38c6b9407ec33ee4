using Engine.Frames;
using Engine.Objects;

namespace Engine.Tweens;

/// <summary>Steps all tweens, in the order in which they were started.</summary>
static class TweenRunner
{
    static readonly List<RunningTween?> s_running = [];

    public static void Add(RunningTween tween) => s_running.Add(tween);

    /// <summary>Stops stepping the tween, so that a sequence can take it over. Returns false if it was already removed.</summary>
    public static bool Remove(RunningTween tween)
    {
        var index = s_running.LastIndexOf(tween);
        if (index >= 0) s_running[index] = null;
        return index >= 0;
    }

    /// <summary>Steps all tweens. Those started by a callback get their first step in the next pass.</summary>
    public static void Run()
    {
        Step(late: false);
        var kept = 0;
        for (var i = 0; i < s_running.Count; i++)
        {
            var tween = s_running[i];
            if (tween is { IsOver: true }) tween.Recycle();
            else if (tween != null) s_running[kept++] = tween;
        }
        s_running.RemoveRange(kept, s_running.Count - kept);
    }

    public static void RunLate() => Step(late: true);

    static void Step(bool late)
    {
        var count = s_running.Count;
        for (var i = 0; i < count; i++)
            if (s_running[i] is { IsOver: false } tween && tween.Settings.IsLate == late)
                tween.Step(tween.Settings.IsUnscaled ? Clock.UnscaledDelta : Clock.Delta);
    }

    public static bool EndAllOf(object target)
    {
        var hasEnded = false;
        var count = s_running.Count;
        for (var i = 0; i < count; i++) hasEnded |= s_running[i]?.EndIfOf(target) == true;
        return hasEnded;
    }

    public static bool CompleteAllIn(Transform item, bool callsBack)
    {
        var hasCalls = false;
        var count = s_running.Count;
        for (var i = 0; i < count; i++) hasCalls |= s_running[i]?.CompleteIfIn(item, callsBack) == true;
        return hasCalls;
    }

    public static bool HasCallsIn(Transform item)
    {
        foreach (var tween in s_running)
            if (tween?.HasCallsIn(item) == true) return true;
        return false;
    }

    /// <summary>Drops all tweens without running their callbacks.</summary>
    public static void Clear()
    {
        foreach (var tween in s_running) tween?.Recycle();
        s_running.Clear();
    }
}
