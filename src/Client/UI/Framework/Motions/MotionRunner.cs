using Client.Common;
using Engine.Frames;
using Engine.Objects;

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

    /// <summary>Keeps the object's motions from moving it any further, because a pool has taken it back. They still call back.</summary>
    public static void DetachFrom(Transform item)
    {
        foreach (var runner in new Each<MotionRunner>(item, Reach.Self)) runner.m_currentAction?.Detach();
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
