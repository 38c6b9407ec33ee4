/*
 * Maps each table id to its table object, and ids to lower-case names and back. The constructor
 * runs Init, which registers the tables through AddCSVCreate. CsvListResource then looks up each
 * id of the container in m_mapCSV and loads the text into the object it finds, so a table must be
 * registered before the container is read. Other code fetches tables by id with GetCsv. Instance
 * hands out one shared registry, while CreateDetached builds a separate one.
 */
using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>
/// The registry of the fight game's tables. They are empty until <see cref="CsvListResource"/> reads the container into them.
/// </summary>
sealed class CsvMgr
{
    /// <summary>
    /// Null before the first use of Instance and again after DestroyInstance.
    /// </summary>
    static CsvMgr? instance;

    /// <summary>
    /// The keys are plain ints because the container stores ids that way. A null value marks a
    /// known id without a table, whose text is skipped silently; an absent id is skipped with a
    /// warning.
    /// </summary>
    public readonly Dictionary<int, CsvExWrapper?> m_mapCSV = [];
    readonly Dictionary<string, eAllCSV> m_mapCSVString2Type = [];
    /// <summary>
    /// CsvListResource takes the name from here when it logs a table that failed to load.
    /// </summary>
    readonly Dictionary<eAllCSV, string> m_mapCSVType2String = [];

    CsvMgr() => Init();

    /// <summary>
    /// Call it from one thread, since the assignment takes no lock. A reference kept from before
    /// DestroyInstance still points to the old registry and its rows. Because a table loads from
    /// bytes only once, a new registry is also the way to load all tables afresh.
    /// </summary>
    public static CsvMgr Instance => instance ??= new CsvMgr();

    /// <summary>The next use builds a new registry with empty tables. Only the rows of the map table carry over.</summary>
    public static void DestroyInstance() => instance = null;

    /// <summary>A registry that shares nothing with the client's, not even the map rows, so that any thread may use it.</summary>
    public static CsvMgr CreateDetached()
    {
        // The constructor has already registered every table, including a map table that shares
        // its rows, so that one must be replaced before the registry is handed out.
        var registry = new CsvMgr();
        // Assigns through the indexer, because Add would throw for an id that is already present.
        // The name maps stay valid, as the id is the same.
        registry.m_mapCSV[(int)eAC_CsvMapCfg] = new CsvMapCfg([]);
        return registry;
    }

    /// <summary>
    /// Needs empty maps: a second call without Clear throws at the first id. The id, not the order
    /// of these lines, decides which text of the container a table receives. A new table needs a
    /// line here with an unused id and an unused name.
    /// </summary>
    public void Init()
    {
        AddCSVCreate(eAC_CsvTextCfg, "CsvTextCfg", CsvTextCfg.CreateCSV());
        AddCSVCreate(eAC_CsvMapCfg, "CsvMapCfg", CsvMapCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSceneCfg, "场景配置表", CsvSceneCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPlayerInitSkillCfg, "CsvPlayerInitSkillCfg", CsvPlayerInitSkillCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPlayerCfg, "CsvPlayerCfg", CsvPlayerCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPlayerLevelPropCfg, "CsvPlayerLevelPropCfg", CsvPlayerLevelPropCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPlayerAIOperationCfg, "CsvPlayerAIOperationCfg", CsvPlayerAIOperationCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPlayerExtraCfg, "CsvPlayerExtraCfg", CsvPlayerExtraCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPlayerQualityCfg, "CsvPlayerQualityCfg", CsvPlayerQualityCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSoundCfg, "音效表", CsvSoundCfg.CreateCSV());
        AddCSVCreate(eAC_CsvEffectCfg, "特效表", CsvEffectCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSkillShowCfg, "技能表现总表", CsvSkillShowCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSkillShowStepCfg, "技能表现子表", CsvSkillShowStepCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSkillCfg, "CsvSkillCfg", CsvSkillCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSkillDataCfg, "CsvSkillDataCfg", CsvSkillDataCfg.CreateCSV());
        AddCSVCreate(eAC_CsvStdImpactCfg, "CsvStdImpactCfg", CsvStdImpactCfg.CreateCSV());
        AddCSVCreate(eAC_CsvMonsterCfg, "CsvMonsterCfg", CsvMonsterCfg.CreateCSV());
        AddCSVCreate(eAC_CsvMapMonCfg, "CsvMapMonCfg", CsvMapMonCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPointsCfg, "CsvPointsCfg", CsvPointsCfg.CreateCSV());
        AddCSVCreate(eAC_CsvMapAreaCfg, "CsvMapAreaCfg", CsvMapAreaCfg.CreateCSV());
        // Stored as boss属性表: only the Latin letters change, and a lookup by name must use that
        // form.
        AddCSVCreate(eAC_CsvBossInfoCfg, "Boss属性表", CsvBossInfoCfg.CreateCSV());
        AddCSVCreate(eAC_CsvFactorCfg, "战斗系数表", CsvFactorCfg.CreateCSV());
        AddCSVCreate(eAC_CsvPassLevelCfg, "CsvPassLevelCfg", CsvPassLevelCfg.CreateCSV());
        AddCSVCreate(eAC_CsvMonsterAICfg, "CsvMonsterAICfg", CsvMonsterAICfg.CreateCSV());
        AddCSVCreate(eAC_CsvGameShotCfg, "CsvGameShotCfg", CsvGameShotCfg.CreateCSV());
        AddCSVCreate(eAC_CsvGameEventCfg, "CsvGameEventCfg", CsvGameEventCfg.CreateCSV());
        AddCSVCreate(eAC_CsvMonsterSpawnerCfg, "CsvMonsterSpawnerCfg", CsvMonsterSpawnerCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSceneEventCfg, "CsvSceneEventCfg", CsvSceneEventCfg.CreateCSV());
        AddCSVCreate(eAC_CsvTimelineCfg, "timeline表", CsvTimelineCfg.CreateCSV());
        AddCSVCreate(eAC_CsvGuideCfg, "Guide表", CsvGuideCfg.CreateCSV());
        AddCSVCreate(eAC_CsvHeroShowCfg, "英雄展示表", CsvHeroShowCfg.CreateCSV());
        AddCSVCreate(eAC_CsvTextureCfg, "Texture表", CsvTextureCfg.CreateCSV());
        AddCSVCreate(eAC_CsvSkillGuideCfg, "SkillGuide表", CsvSkillGuideCfg.CreateCSV());
        AddCSVCreate(eAC_CsvChatCfg, "Chat表", CsvChatCfg.CreateCSV());
        AddCSVCreate(eAC_CsvTimelineEventCfg, "Timeline事件表", CsvTimelineEventCfg.CreateCSV());
        AddCSVCreate(eAC_CsvTimelineSubtitleCfg, "Timeline字幕表", CsvTimelineSubtitleCfg.CreateCSV());
        AddCSVCreate(eAC_CsvBossSkillSequence, "CsvBossSkillSequence", CsvBossSkillSequence.CreateCSV());
        AddCSVCreate(eAC_CsvSpriteAnimation, "Sprite动作表", CsvSpriteAnimation.CreateCSV());
        AddCSVCreate(eAC_CsvBuffTextToIcon, "Buff文案图标对应表", CsvBuffTextToIcon.CreateCSV());
        AddCSVCreate(eAC_CsvTextInfoCfg, "文本表", CsvTextInfoCfg.CreateCSV());
        AddCSVCreate(eAC_CsvAnimatorParaCfg, "动作触发参数表", CsvAnimatorParaCfg.CreateCSV());
        AddCSVCreate(eAC_systemparam, "systemparam", SystemParamCsv.CreateCSV());
        AddCSVCreate(eAC_CsvAttrSkillCfg, "CsvAttrSkillCfg", CsvAttrSkillCfg.CreateCSV());
        AddCSVCreate(eAC_ExpeditionMapStrength, "ExpeditionMapStrength", ExpeditionMapStrength.CreateCSV());
        AddCSVCreate(eAC_ExpeditionMap, "ExpeditionMap", ExpeditionMap.CreateCSV());
        AddCSVCreate(eAC_ExpeditionMonster, "ExpeditionMonster", ExpeditionMonster.CreateCSV());
        AddCSVCreate(eAC_ExpeditionBattleLVRatio, "ExpeditionBattleLVRatio", ExpeditionBattleLVRatio.CreateCSV());
        // Lookups go by the registered name and not the class name, so res2ab finds this table and
        // csvres2ab gives the default id.
        AddCSVCreate(eAC_CsvRes2AB, "Res2AB", CsvRes2AB.CreateCSV());
        AddCSVCreate(eAC_CsvAssetBundleList, "AssetBundleList", CsvAssetBundleList.CreateCSV());
    }

    /// <summary>
    /// The table may be null; the id and name are then known, but GetOrCreateGetCsv returns null.
    /// </summary>
    public void AddCSVCreate(eAllCSV id, string name, CsvExWrapper? table)
    {
        name = name.ToLowerInvariant();
        // Runs before the name maps change, so a repeated id throws and leaves them untouched. A
        // repeated name doesn't throw: it then leads to the id added last.
        m_mapCSV.Add((int)id, table);
        m_mapCSVString2Type[name] = id;
        m_mapCSVType2String[id] = name;
    }

    /// <summary>
    /// Null for an id without a table. The result isn't declared nullable, because all ids that callers use are registered.
    /// </summary>
    public T GetCsv<T>(eAllCSV id) where T : CsvExWrapper => (T)GetOrCreateGetCsv(id)!;

    /// <summary>Despite its name it creates nothing.</summary>
    public CsvExWrapper? GetOrCreateGetCsv(eAllCSV id) => m_mapCSV.TryGetValue((int)id, out var table) ? table : null;

    /// <summary>The registered name in lower case, or the empty text.</summary>
    public string GetName(eAllCSV id) => m_mapCSVType2String.GetValueOrDefault(id, "");

    public string GetType(eAllCSV id) => GetName(id);

    /// <summary>The name must be in lower case.</summary>
    public eAllCSV GetType(string name) => m_mapCSVString2Type.GetValueOrDefault(name);

    /// <summary>
    /// Only the table goes; GetName still answers for the id. The id can be added again, and until
    /// then the container's text for it is skipped with a warning.
    /// </summary>
    public void RemoveCSV(eAllCSV id) => m_mapCSV.Remove((int)id);

    /// <summary>
    /// Empties all three maps, after which Init can run again. The table objects themselves keep
    /// their rows for anyone who still holds them.
    /// </summary>
    public void Clear()
    {
        m_mapCSV.Clear();
        m_mapCSVString2Type.Clear();
        m_mapCSVType2String.Clear();
    }
}
