/*
 * Lists the operations a PlayerAIOperationCSV row can request; values run from 0 to 20 before
 * StartParallel, so inserting a member renumbers those after it.
 */
namespace ZorvGame;

enum AIOperation
{
    None,
    Time,
    RandTime,
    MasterMove,
    SetDir,
    SetPatrolOrigin,
    MasterPatrol,
    MasterPatrolReset,
    CameraPerspective,
    ReplaceSkillAnim,
    Energy,
    PausePlayerAI,
    Pause,
    Rescan,
    AttractEnemy,
    PlayAnim,
    OpenDoor,
    ShowBossWaring,
    TriggerWaitShot,
    ResumeBossAI,
    RefreshMonsterAI,
    StartParallel = 100,
}
