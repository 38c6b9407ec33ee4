namespace ZorvGame;

/// <summary>Named numbers and texts. Names are case-sensitive.</summary>
sealed class SystemParamCsv() : KeyedTable<string, SystemParam>(RepeatedKey.KeepFirstAndLog("systemparamcsv重复键值{0}。。"))
{
    /// <summary>An experience unit (nNum1) that holds from a battle time (nNum2) on.</summary>
    public record struct SNumPair(int nNum1, int nNum2);

    public Dictionary<string, SystemParam> m_systemParamCSV => Rows;

    /// <summary>The parameter "TIMEEXPUNIT", parsed.</summary>
    public List<SNumPair> m_vecTimeUpExpUnit { get; } = [];

    protected override int FailingColumn => Layout.Find(nameof(SystemParam.strStrValue))!.Index;

    public static SystemParamCsv CreateCSV() => new();

    public string GetSystemParamStrValue(string name, string defaultValue = "") => Rows.Find(name)?.strStrValue ?? defaultValue;

    public int GetSystemParamNumValue(string name, int defaultValue = 0) => Rows.Find(name)?.nNumValue ?? defaultValue;

    /// <summary>
    /// Reads "unit+time|unit+time". At an entry without two parts it logs an error and stops; a part that is no number throws.
    /// </summary>
    public bool ParseTimeUpExpUnit(string text)
    {
        m_vecTimeUpExpUnit.Clear();
        foreach (var entry in text.Split('|'))
        {
            if (entry.Split('+') is not [var unit, var time])
            {
                TableLog.Error("systemParam.csv 中 TIMEEXPUNIT 格式配置出错！！！");
                return false;
            }
            m_vecTimeUpExpUnit.Add(new SNumPair(CellText.StrictInt(unit), CellText.StrictInt(time)));
        }
        return true;
    }

    /// <summary>The unit of the last entry whose time has come, or 1.</summary>
    public int GetTimeUpExpUnit(int battleTime)
    {
        for (var i = m_vecTimeUpExpUnit.Count - 1; i >= 0; i--)
            if (m_vecTimeUpExpUnit[i].nNum2 <= battleTime) return m_vecTimeUpExpUnit[i].nNum1;
        return 1;
    }

    public override void Clear()
    {
        base.Clear();
        m_vecTimeUpExpUnit.Clear();
    }

    protected override bool Add(SystemParam row)
    {
        base.Add(row);
        if (row.strParamName == "TIMEEXPUNIT") ParseTimeUpExpUnit(row.strStrValue);
        return true;
    }
}
