using Client.Common;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>Updates the one motion that its object runs, on scaled time. It is disabled while it has none.</summary>
abstract class MotionRunner : Behaviour
{
    MotionBase? m_currentAction;
    string m_tag = "";

    protected static void Run<T>(SceneObject? go, MotionBase? motion, string? tag) where T : MotionRunner, new()
    {
        if (go == null || motion is null) return;
        var runner = go.GetOrAdd<T>();
        runner.m_currentAction?.Stop();
        runner.m_currentAction = motion;
        runner.m_tag = tag ?? "";
        runner.Enabled = true;
        motion.Start(go);
    }

    protected static void Stop<T>(SceneObject? go) where T : MotionRunner
    {
        if (go != null) go.Get<T>()?.Drop();
    }

    protected static bool IsRunning<T>(SceneObject? go, string? tag) where T : MotionRunner =>
        go != null && go.Get<T>() is { Enabled: true, m_currentAction: not null } runner && runner.m_tag == (tag ?? "");

    /// <summary>
    /// Ends the tweens and composed motions of an object and of all below it, as pools and lists do with what they take back. What these
    /// still have to call is called in the next frame. Until then, nobody else gets the object: see Tween.HasCallsIn.
    /// </summary>
    /// <param name="callsBack">False for an object that is handed out, to end what such calls have set in motion.</param>
    public static void EndAllIn(Transform item, bool callsBack = true)
    {
        foreach (var runner in new Each<MotionRunner>(item, Reach.All)) runner.EndSoon(item);
        Tween.CompleteAllIn(item, callsBack);
    }

    /// <summary>Leaves the motion's end, and its last calls, to a tween.</summary>
    void EndSoon(Transform item)
    {
        if (m_currentAction is not { } motion) return;
        m_currentAction = null;
        Enabled = false;
        Tween.Feed(0f, 0f, 0, static _ => { }).SetOwner(this).OnComplete(() =>
        {
            var place = item.LocalPosition;             // where the pool has put it, maybe out of sight
            motion.Complete();
            if (item != null) item.LocalPosition = place;
        });
    }

    protected override void Step()
    {
        if (m_currentAction is not { } motion) return;
        try
        {
            motion.Update((float)Clock.Delta);
        }
        catch when (m_currentAction == motion)
        {
            Drop();             // or a failing callback would run again in every frame
            throw;
        }
        if (m_currentAction == motion && motion.IsDone()) Drop();           // a callback may have started another motion
    }

    void Drop()
    {
        m_currentAction?.Stop();
        m_currentAction = null;
        Enabled = false;
    }
}
