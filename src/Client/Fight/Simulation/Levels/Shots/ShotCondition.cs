/*
 * Holds what a shot must wait for and tests it against the live state of the battle. GameShot
 * creates it with the shot and, once the start events are complete, asks IsMathConditional each
 * frame until it is true. Only the start frame and the duration are stored here; the trigger flag
 * is in GameShotMgr.
 */
using static ZorvGame.ConditionalTypeId;

namespace ZorvGame;

/// <summary>
/// Decides when a shot is complete. Its time counts from the frame in which the shot was made; the duration is in milliseconds.
/// </summary>
readonly record struct ShotCondition(int ShotId, ConditionalTypeId TypeId, int startTime, long conditionalDurationTime)
{
    static int Now => GameServerManager.Instance.Context.currentFrameIndex;

    int Elapsed => EGameFSP.Elapsed(Now, startTime);

    /// <summary>
    /// A group still in its delay has no monster yet, so both tests are needed. Groups count for
    /// this shot only, monsters from whichever shot.
    /// </summary>
    bool IsFieldClear => !SpawnMgr.Instance.IsExistGroupInShot(ShotId) && !CMonsterMgr.IsExistMonster();

    /// <summary>A timed condition without a number logs an error and is met at once.</summary>
    public static ShotCondition CreateCondtion(GameShotCSV row)
    {
        var type = (ConditionalTypeId)row.CompleteContionalId;
        if (type == WaitTrigger) GameShotMgr.Instance.WaitTrigger = true;
        if (type is not (DurationTime or NoMonsterOrDurationTime or NoMonsterAndLimitDuration or TimeWithActionTime))
            return new(row.WaveId, type, Now, 0);
        // The first non-empty piece counts: "|5000|20" gives 5000.
        if (CellText.AsInt(row.CompleteArg.Split('|', StringSplitOptions.RemoveEmptyEntries).FirstOrDefault()) is not { } time)
        {
            BattleLog.Error(
                $"Shot {row.WaveId} of stage {row.StageId} doesn't wait: its CompleteArg '{row.CompleteArg}' must be a time in "
                    + "milliseconds");
            return new(row.WaveId, Default, Now, 0);
        }
        // The hero's action time is read once, now, and added as a long so that the sum can't
        // overflow. For NoMonsterOrDurationTime a time below 1 becomes int.MaxValue, which leaves
        // the clear field to end the shot.
        return new(row.WaveId, type, Now, type switch
        {
            DurationTime => time,
            TimeWithActionTime => (long)time + (CPlayerMgr.GetMaster()?.GetActionTime() ?? 0),
            _ => time < 1 ? int.MaxValue : time,
        });
    }

    /// <summary>
    /// With a duration of 5000, an elapsed 5000 satisfies NoMonsterAndLimitDuration but not yet
    /// DurationTime. Default and unlisted ids are met at once.
    /// </summary>
    public bool IsMathConditional() => TypeId switch
    {
        DurationTime or TimeWithActionTime => Elapsed > conditionalDurationTime,
        NoMonster => IsFieldClear,
        NoMonsterOrDurationTime => Elapsed > conditionalDurationTime || IsFieldClear,
        NoMonsterAndLimitDuration => Elapsed >= conditionalDurationTime && IsFieldClear,
        NoMapAreaObj => !CMapAreaObjMgr.IsExistShowMapAreaObj(),
        NoOilDrum => !CMonsterMgr.IsExistOilDrun(),
        NoTreasureChest => !CMonsterMgr.IsExistTreasureChest(),
        NoNormalMonster => !CMonsterMgr.IsExistNormalMonster(),
        WaitTrigger => !GameShotMgr.Instance.WaitTrigger,
        _ => true,
    };
}
