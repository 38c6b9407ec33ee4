/*
 * Feeds the level's progress and the AI's decisions into the running hash, where the order of the
 * Add calls affects the result.
 */
using ZorvGame;

namespace Samples;

// The state of the level and of each AI.
sealed partial class StateHash
{
    void AddLevel()
    {
        var shots = GameShotMgr.Instance;
        // Without a current shot the state counts as 0.
        Add(shots.GetCurShotID(), (int)(shots.curShot?.State ?? 0));
        Add(shots.WaitTrigger);
        foreach (var group in SpawnMgr.Instance.Groups)
            Add(group.Id, group.ShotId, group.SpawnNumber, group.curTime, group.isStart ? 1 : 0);
    }

    void AddAi(CAiCreature ai)
    {
        Add((int)ai.State, ai.mCurEnemyId);
        Add(ai.IsPause);
        if (ai is CAiMonster monster) Add(monster._skillSeqIndex, monster._triggerRage ? 1 : 0);
        // Without a forced destination nothing is added.
        if (ai is CAiMasterPlayer { mForceMoveToPos: { } point }) Add(point);
    }
}
