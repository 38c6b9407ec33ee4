namespace ZorvGame;

/// <summary>The kinds of commands. Idle, move and send-skill also say what a creature is doing.</summary>
enum CmdFspEnum
{
    eFspIdle,
    eFspMove,
    eFspStopMove,
    eFspRotation,
    eFspSendSkill,
    FspSendChargeSkill,
    eFspCancelSkill,
    eFspTaunt,
    eBuff,
    eBuffIcon,
    eState,
    eMtBaseDestory,
    eDynamicEffect,
    eHit,
    eSkillAnimaPriority,
    eSkillHookBind,
    eLife,
    eUIHead,
    eSceneCamera,
    eDataCloud,
}
