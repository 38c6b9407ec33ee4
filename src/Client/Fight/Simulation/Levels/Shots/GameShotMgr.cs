namespace ZorvGame;

/// <summary>Plays a level's waves, which are called shots, one after the other.</summary>
sealed class GameShotMgr : ServerSingleton<GameShotMgr>
{
    public const int NoShot = -1;

    /// <summary>Called when all shots are over, with the id of the last one, or NoShot after a jump to the end.</summary>
    public Action<int>? allShotOVer;

    /// <summary>While false, no shot completes.</summary>
    public bool IsCheckCondition;

    /// <summary>Set by a shot that waits for a trigger, and cleared by a scripted operation of the controlled hero.</summary>
    public bool WaitTrigger;

    List<GameShotCSV> CurGameShots = [];
    int m_CurShotIndex;
    int curStageId = -1;
    GameShot? preShot;

    public GameShot? curShot { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>The milliseconds played since Init.</summary>
    public int DurationTime { get; private set; }

    public bool CurShotsOver => curShot == null;

    public void Init(int stageId)
    {
        InitData();
        curStageId = stageId;
        IsCheckCondition = true;
        IsPlaying = true;
    }

    /// <summary>Forgets the level.</summary>
    public void InitData()
    {
        CurGameShots = [];
        curShot = null;
        preShot = null;
        allShotOVer = null;
        m_CurShotIndex = 0;
        DurationTime = 0;
        WaitTrigger = false;
    }

    public override void Destroy() => ClearAllShot();

    public void SetDefaultShots()
    {
        if (BattleTables.Shots(curStageId) is { } rows) SetShots(rows);
        else Debuger.LogError("GameShot", "Stage {0} is Not Exist", curStageId);
    }

    /// <summary>Shots play by rising id; those with equal ids keep their order.</summary>
    public void SetShots(IEnumerable<GameShotCSV> rows) => CurGameShots = [.. rows.OrderBy(static row => row.WaveId)];

    public void Play() => IsPlaying = true;

    public void Stop() => IsPlaying = false;

    public void BeginShot() => PlayShotWithIndex(0);

    public bool PlayShot(int shotId) => PlayShotWithIndex(CurGameShots.FindIndex(row => row.WaveId == shotId));

    public bool PlayShotWithIndex(int index)
    {
        if ((uint)index >= CurGameShots.Count) return false;
        preShot = curShot;
        curShot = new GameShot(CurGameShots[index]);
        m_CurShotIndex = index;
        return true;
    }

    /// <summary>False if there is no next shot, which ends the level.</summary>
    public bool PlayNext()
    {
        if (PlayShotWithIndex(m_CurShotIndex + 1)) return true;
        allShotOVer?.Invoke(GetCurShotID());
        curShot = null;
        m_CurShotIndex = 0;
        return false;
    }

    public void Tick()
    {
        if (!IsPlaying) return;
        DurationTime += EGameFSP.clientFrameMsTime;
        if (curShot?.Update(IsCheckCondition) == false) PlayNext();
    }

    public int GetCurShotID() => curShot?.Id ?? NoShot;

    public int GetPreShotID() => preShot?.Id ?? NoShot;

    public int GetShotIdByIndex() => m_CurShotIndex < CurGameShots.Count ? CurGameShots[m_CurShotIndex].WaveId : NoShot;

    public void ClearShot(int shotId)
    {
        if (curShot?.Id == shotId) ClearAllShot();
    }

    /// <summary>Drops the current shot. No other starts by itself.</summary>
    public void ClearAllShot() => curShot = null;

    public void JumpToEnd()
    {
        ClearAllShot();
        allShotOVer?.Invoke(NoShot);
    }
}
