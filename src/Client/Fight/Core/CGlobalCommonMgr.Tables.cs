using Engine;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

// Shortcuts to the tables.
static partial class CGlobalCommonMgr
{
    static SystemParamCsv? SystemParams => CsvMgr.Instance.GetCsv<SystemParamCsv>(eAC_systemparam);

    /// <summary>Whether a battle can be played on this map.</summary>
    public static bool HasMap(int mapId) => BattleTables.Map(mapId) != null;

    public static SkillCsvInfo? GetCSVSkill(int skillId) => BattleTables.Skill(skillId);

    /// <summary>Logs an error for an unknown id.</summary>
    public static SkillDataCsvInfo? GetCSVSkillData(int dataId)
    {
        var table = CsvMgr.Instance.GetCsv<CsvSkillDataCfg>(eAC_CsvSkillDataCfg);
        var row = table?.GetSkillData(dataId);
        if (row == null) Log.Error("fight", table == null ? "csv == null" : $"GetCSVSkillData Fail dataId={dataId}");
        return row;
    }

    /// <summary>Returns whether the table exists, not whether it has the parameter. A missing parameter gives 0.</summary>
    public static bool TrygetSystemParamByInt(string id, out int value)
    {
        value = SystemParams?.GetSystemParamNumValue(id, 0) ?? 0;
        return SystemParams != null;
    }

    /// <summary>Returns whether the table exists, not whether it has the parameter. A missing parameter gives the empty text.</summary>
    public static bool TrygetSystemParamByStr(string id, out string value)
    {
        value = SystemParams?.GetSystemParamStrValue(id, "") ?? "";
        return SystemParams != null;
    }
}
