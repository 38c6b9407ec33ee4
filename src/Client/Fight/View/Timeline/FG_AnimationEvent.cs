using Engine.Objects;

namespace ZorvGame;

/// <summary>Passes the events of an object's animations on to the fight game's bus.</summary>
sealed class FG_AnimationEvent : Behaviour
{
    [Setting] public FG_GameEvent eventType { get; set; }

    public void DispatchAnimatorEvent(int type) => FG_EventSystemMgr.Instance.DispatchEvent(eventType, type);

    /// <summary>Only logs an error: a clip must not select a stage.</summary>
    public void SelectStageId(int stage) => Debuger.LogError("FG_AnimationEvent", "此代码已经删除");
}
