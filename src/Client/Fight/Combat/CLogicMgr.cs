namespace ZorvGame;

/// <summary>The behaviours that table rows name by their logic id. They hold no state, so one of each serves every battle.</summary>
sealed class CLogicMgr : ServerSingleton<CLogicMgr>
{
    /// <summary>The logic id of a row that has no behaviour.</summary>
    public const int None = -1;

    static readonly CSkillLogic[] m_dicSkillLogics =
        [new CSkill000(), new CSkill001(), new CSkill002(), new CSkill003(), new CSkill004(), new CSkill005(), new CSkill006()];

    static readonly CSkillDataLogic[] m_dicSkillDataLogics = [new CSkillData000(), new CSkillData001()];

    static readonly Dictionary<int, CImpactLogic> m_dicimpactLogics = new()
    {
        [0] = new CImpact000(),

        // Damage.
        [1] = new CImpact001(), [101] = new CImpact101(), [118] = new CImpact118(), [151] = new CImpact151(),

        // States and shields.
        [14] = new CImpact014(), [21] = new CImpact021(), [22] = new CImpact022(), [26] = new CImpact026(), [121] = new CImpact121(),
        [122] = new CImpact122(),

        // Properties, cures and energy.
        [15] = new CImpact015(), [20] = new CImpact020(), [32] = new CImpact032(), [35] = new CImpact035(), [115] = new CImpact115(),
        [116] = new CImpact116(), [117] = new CImpact117(), [120] = new CImpact120(), [123] = new CImpact123(), [141] = new CImpact141(),

        // Summons, moves and casts.
        [2] = new CImpact002(), [6] = new CImpact006(), [16] = new CImpact016(), [17] = new CImpact017(), [18] = new CImpact018(),
        [19] = new CImpact019(), [24] = new CImpact024(), [25] = new CImpact025(), [27] = new CImpact027(), [30] = new CImpact030(),
        [31] = new CImpact031(), [37] = new CImpact037(),

        // Triggers.
        [33] = new CImpact033(), [34] = new CImpact034(), [36] = new CImpact036(), [102] = new CImpact102(), [103] = new CImpact103(),
        [104] = new CImpact104(), [105] = new CImpact105(), [106] = new CImpact106(), [107] = new CImpact107(), [108] = new CImpact108(),
        [109] = new CImpact109(), [110] = new CImpact110(), [133] = new CImpact133(), [134] = new CImpact134(), [136] = new CImpact136(),
        [137] = new CImpact137(), [140] = new CImpact140(), [142] = new CImpact142(),
    };

    public static IReadOnlyCollection<int> ImpactLogicIds => m_dicimpactLogics.Keys;

    // Each lookup gives null for an unknown id; the caller knows the row, and logs it.
    public static CSkillLogic? GetSkillLogic(int logicId) => (uint)logicId < m_dicSkillLogics.Length ? m_dicSkillLogics[logicId] : null;

    public static CSkillDataLogic? GetSkillDataLogic(int logicId) =>
        (uint)logicId < m_dicSkillDataLogics.Length ? m_dicSkillDataLogics[logicId] : null;

    public static CImpactLogic? getImpactLogic(int logicId) => m_dicimpactLogics.Find(logicId);

    /// <summary>Logs the error for a row whose logic id was not found. The id None is no error.</summary>
    public static void ReportUnknown(string table, int rowId, int logicId)
    {
        if (logicId != None)
            BattleLog.Error($"Row {rowId} of {table} names the unknown logic {logicId}, which is skipped; correct its LogicId");
    }
}
