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
    /// Runs the rest of its motion in the next frame, or never if it mustn't call back. Returns whether it will.
    /// </summary>
    /// <param name="item">The pooled object: this one, or one above it.</param>
    internal bool EndSoon(Transform item, bool callsBack)
    {
        if (m_currentAction is not { } motion) return false;
        m_currentAction = null;
        Enabled = false;
        if (!callsBack) return false;
        Tween.Call(this, () =>
        {
            var place = item.LocalPosition;             // where the pool has put it, maybe out of sight
            motion.Complete();
            if (item != null) item.LocalPosition = place;
        });
        return true;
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
