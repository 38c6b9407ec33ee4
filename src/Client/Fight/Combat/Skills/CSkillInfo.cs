namespace ZorvGame;

/// <summary>The rows and the skill object of a creature's last cast of one skill. It is empty before the first cast.</summary>
sealed class CSkillInfo : CSkillBase
{
    /// <summary>True from a cast until its first channel tick or the hit of its flying object.</summary>
    public bool m_skillState;

    /// <summary>The data row of the level at which the skill was cast.</summary>
    public SkillDataCsvInfo? Data { get; private set; }

    /// <summary>The id of that data row, or -1.</summary>
    public int m_instanceId => Data?.Id ?? -1;

    /// <summary>
    /// The last object of the cast. The record keeps it out of its pool even after it has left the map, since later hits show on it.
    /// </summary>
    public CSkillObjectBase? m_skillObject
    {
        get;
        set
        {
            value?.Retain();
            field?.Release();
            field = value;
        }
    }

    /// <summary>Forgets the rows; the skill object and the state stay.</summary>
    public void Cleanup()
    {
        Row = null;
        Data = null;
    }

    public void AssignSkill(SkillCsvInfo row) => Row = row;

    public void AssignSkillData(SkillDataCsvInfo? data) => Data = data;

    /// <summary>The movement logic. Null for an empty record, and with an error for an unknown id.</summary>
    public CSkillLogic? GetLogic()
    {
        if (Row == null) return null;
        var logic = CLogicMgr.GetSkillLogic((int)Row.LogicId);
        if (logic == null) CLogicMgr.ReportUnknown(nameof(CsvSkillCfg), Row.Id, (int)Row.LogicId);
        return logic;
    }

    /// <summary>Null for an empty record, and with an error for an unknown id.</summary>
    public CSkillDataLogic? GetDataLogic()
    {
        if (Data == null) return null;
        var logic = CLogicMgr.GetSkillDataLogic(Data.LogicId);
        if (logic == null) CLogicMgr.ReportUnknown(nameof(CsvSkillDataCfg), Data.Id, Data.LogicId);
        return logic;
    }
}
