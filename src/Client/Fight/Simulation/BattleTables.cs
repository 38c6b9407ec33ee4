using Engine;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>Shortcuts to the table rows that the battle logic reads. A missing row or table gives null.</summary>
static class BattleTables
{
    public static CsvPlayerInitSkillCfg? StartSkills => Table<CsvPlayerInitSkillCfg>(eAC_CsvPlayerInitSkillCfg);

    public static CsvStdImpactCfg? Impacts => Table<CsvStdImpactCfg>(eAC_CsvStdImpactCfg);

    public static MapListCsvInfo? Map(int mapId) => Table<CsvMapCfg>(eAC_CsvMapCfg)?.GetMapInfoCSV(mapId);

    /// <summary>The table logs an error for an unknown id.</summary>
    public static CsvSceneInfo? Scene(int sceneId) => Table<CsvSceneCfg>(eAC_CsvSceneCfg)?.GetSceneInfo((uint)sceneId);

    public static IReadOnlyList<CSVSceneMon> Placements(int mapId) =>
        Table<CsvMapMonCfg>(eAC_CsvMapMonCfg)?.GetMonListFromSceneID(mapId) ?? [];

    public static IReadOnlyList<MapAreaCsvData> Areas(int mapId) =>
        Table<CsvMapAreaCfg>(eAC_CsvMapAreaCfg)?.m_Data.GetValueOrDefault(mapId) ?? [];

    public static MapAreaCsvData? Area(int mapId, int areaId) => Table<CsvMapAreaCfg>(eAC_CsvMapAreaCfg)?.GetCSVData(mapId, areaId);

    public static PointsCsvData? Point(int mapId, int routeId, int index) =>
        Table<CsvPointsCfg>(eAC_CsvPointsCfg)?.GetCSVData(mapId, routeId, index);

    public static List<GameShotCSV>? Shots(int stageId) => Table<CsvGameShotCfg>(eAC_CsvGameShotCfg)?.m_Data.GetValueOrDefault(stageId);

    public static GameEventCSV? Event(int stageId, int eventId) =>
        Table<CsvGameEventCfg>(eAC_CsvGameEventCfg)?.GetCSVData(stageId, eventId);

    public static MonsterSpawnerCSV? Spawner(int stageId, int spawnId) =>
        Table<CsvMonsterSpawnerCfg>(eAC_CsvMonsterSpawnerCfg)?.GetCSVData(stageId, spawnId);

    /// <summary>
    /// The controlled hero's scripted operations. The table lists them under the player id 1, whichever hero is controlled.
    /// </summary>
    public static IReadOnlyList<PlayerAIOperationCSV> Operations(int stageId) =>
        Table<CsvPlayerAIOperationCfg>(eAC_CsvPlayerAIOperationCfg)?.m_Data.GetValueOrDefault(stageId)?.GetValueOrDefault(1) ?? [];

    public static HeroCsvData? Hero(int heroId) => Table<CsvPlayerCfg>(eAC_CsvPlayerCfg)?.GetData(heroId);

    /// <summary>An unknown hero gives null, and an unknown level gives the hero's highest. The table logs an error for both.</summary>
    public static SHeroLevelPropConfor? HeroLevel(int heroId, int level) =>
        Table<CsvPlayerLevelPropCfg>(eAC_CsvPlayerLevelPropCfg)?.GetHeroLevelPropConfor(heroId, level);

    /// <summary>The table logs an error for an unknown hero.</summary>
    public static PlayerExtraCsvData? HeroStars(int heroId, int stars) =>
        Table<CsvPlayerExtraCfg>(eAC_CsvPlayerExtraCfg)?.GetData(heroId, stars);

    public static PlayerQualityCsvData? HeroQuality(int heroId, int skillIndex, int stars) =>
        Table<CsvPlayerQualityCfg>(eAC_CsvPlayerQualityCfg)?.GetData(heroId * 1000 + skillIndex, stars);

    public static MonsterCSV? Monster(int monsterId) => Table<CsvMonsterCfg>(eAC_CsvMonsterCfg)?.GetMonsterCSV(monsterId);

    public static MonsterAICSV? MonsterAi(int aiId) => Table<CsvMonsterAICfg>(eAC_CsvMonsterAICfg)?.GetAICSV(aiId);

    public static BossInfoCsvData? Boss(int monsterId) => Table<CsvBossInfoCfg>(eAC_CsvBossInfoCfg)?.GetData(monsterId);

    public static CsvBossSkillSequence.BossSkillSequence? BossSequence(int monsterId, CsvBossSkillSequence.Condition condition) =>
        Table<CsvBossSkillSequence>(eAC_CsvBossSkillSequence)?.GetSkillSequenceItem(monsterId, condition);

    /// <summary>An unknown skill gives null. Only a missing table is logged.</summary>
    public static SkillCsvInfo? Skill(int skillId)
    {
        var skills = Table<CsvSkillCfg>(eAC_CsvSkillCfg);
        if (skills == null) Log.Error("fight", "buff == null");
        return skills?.GetSkillInfo(skillId);
    }

    /// <summary>Unlike CGlobalCommonMgr.GetCSVSkillData, this logs nothing.</summary>
    public static SkillDataCsvInfo? SkillData(int dataId) => Table<CsvSkillDataCfg>(eAC_CsvSkillDataCfg)?.GetSkillData(dataId);

    public static SkillShowCsvData? SkillShow(int showId) => Table<CsvSkillShowCfg>(eAC_CsvSkillShowCfg)?.GetData(showId);

    public static ReadOnlySpan<SkillShowStepCsvData> SkillSteps(int showId) =>
        Table<CsvSkillShowStepCfg>(eAC_CsvSkillShowStepCfg) is { } steps ? steps.StepsOf(showId) : [];

    public static EffectCsvData? Effect(int effectId) => Table<CsvEffectCfg>(eAC_CsvEffectCfg)?.GetData(effectId);

    public static SoundCsvData? Sound(int soundId) => Table<CsvSoundCfg>(eAC_CsvSoundCfg)?.GetData(soundId);

    public static AnimatorParaCSV? Animation(int animId) => Table<CsvAnimatorParaCfg>(eAC_CsvAnimatorParaCfg)?.GetCSV((uint)animId);

    public static AttrSkillCsvInfo? AttrSkill(int skillId) => Table<CsvAttrSkillCfg>(eAC_CsvAttrSkillCfg)?.GetSkillInfo(skillId);

    public static CImpactBuffCsvInfo? Impact(int typeId) => Impacts?.GetImpactInfo(typeId);

    public static PassLevelData? PassLevel(int id) => Table<CsvPassLevelCfg>(eAC_CsvPassLevelCfg)?.GetData(id);

    public static float Factor(int id) => Table<CsvFactorCfg>(eAC_CsvFactorCfg)?.GetData(id) ?? 0;

    static T? Table<T>(eAllCSV id) where T : CsvExWrapper => CsvMgr.Instance.GetCsv<T>(id);
}
