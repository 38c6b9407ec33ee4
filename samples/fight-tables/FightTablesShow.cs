using System.Collections;
using Client.Script;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Texts;
using ZorvGame;
using static ZorvGame.eAllCSV;

namespace Samples;

/// <summary>
/// Downloads and loads the battle tables, follows hero 1 and stage 1 through them by the lookups that a battle uses, and lets a frame
/// timer dispatch an event. Without a window the program then ends: with 1 if a link led to no row or the timer wasn't on time.
/// </summary>
sealed class FightTablesShow : GameShow
{
    const int HeroId = 1, StageId = 1, TimerMilliseconds = 640;

    readonly CFrameTimeMgr _timers = new();
    int _steps;
    int? _heardAt;
    bool _hasFailed;

    /// <summary>The tables' names and their numbers of rows, in two columns each.</summary>
    [Setting] public Text[] Names { get; set; } = [];
    [Setting] public Text[] Counts { get; set; } = [];

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        CsvMgr.DestroyInstance();
        CsvListResource.SetCsvList(CsvMgr.Instance.m_mapCSV);
        _hasFailed = !CsvListResource.OnLoadedLogic(ZVUtil.GetRawStaticFile(CsvListResource.FileName));
        ShowCounts();
        FollowHero();
        FollowStage();
        yield return RunTimer();
        Sample.End(_hasFailed);
    }

    protected override void FixedStep()
    {
        _steps++;
        _timers.FixedUpdate();
    }

    void ShowCounts()
    {
        (string Name, int Rows)[] tables = [.. CsvMgr.Instance.m_mapCSV.Values.Select(table => (table!.GetType().Name, table.LoadedRows))];
        foreach (var (name, rows) in tables) Console.WriteLine($"{name}: {rows}");
        foreach (var (column, part) in tables.Chunk((tables.Length + Names.Length - 1) / Names.Length).Index())
        {
            Names[column].Content = string.Join('\n', part.Select(table => Dimmed(table.Name, table.Rows)));
            Counts[column].Content = string.Join('\n', part.Select(table => Dimmed($"{table.Rows}", table.Rows)));
        }

        static string Dimmed(string text, int rows) => rows > 0 ? text : $"<color=#8493a9>{text}</color>";
    }

    void FollowHero()
    {
        if (Found(Table<CsvPlayerCfg>(eAC_CsvPlayerCfg).GetData(HeroId), $"hero {HeroId}") is not { } hero) return;
        if (Found(Table<CsvPlayerLevelPropCfg>(eAC_CsvPlayerLevelPropCfg).GetHeroLevelPropConfor(HeroId, 1), "level 1") is { } level)
            News.Tell($"Hero {HeroId}, {hero.Name}, at level 1: health {level.nMaxHP}, attack {level.nAttack}, defence {level.nDefence}");
        var slots = Table<CsvPlayerInitSkillCfg>(eAC_CsvPlayerInitSkillCfg);
        var skills = Found(slots.GetPlayerSkill(HeroId), "the hero's skills");
        foreach (var slot in skills?.Values.Select(row => row.nSkillIndx).Distinct() ?? [])
        {
            var skill = slots.GetPlayerInitSkillByIndex(HeroId, slot);
            if (skill is { SkillType: PlayerInitSkillType.Normal or PlayerInitSkillType.TPSSkill }) FollowSkill(slot, skill.nSkillId);
        }
    }

    void FollowSkill(int slot, int skillId)
    {
        if (Found(BattleTables.Skill(skillId), $"skill {skillId}") is not { } skill) return;
        if (Found(CGlobalCommonMgr.GetCSVSkillData(skill.SkillLv.FirstOrDefault()), $"the data of skill {skillId}") is not { } data) return;
        News.Tell($"    slot {slot}: skill {skillId}, data {data.Id}: {data.GetDamageFactorBySkillLv(1)} % damage every {data.CdTime} ms");
        foreach (var impactId in data.Param.Where(id => id > 0))
        {
            if (Found(Table<CsvStdImpactCfg>(eAC_CsvStdImpactCfg).GetImpactInfo(impactId), $"impact {impactId}") is { } impact)
                News.Tell(
                    $"        impact {impactId}: logic {impact.LogicId}, "
                        + $"{(impact.IsCont ? $"lasts {impact.ContinuanceTime} ms" : "instant")}{Effect(impact.EffectId)}");
        }
        if (Table<CsvSkillShowStepCfg>(eAC_CsvSkillShowStepCfg).GetHitData(skill.ShowId) is { } hit)
            News.Tell($"        the hit shows after {hit.startTime} ms{Effect(hit.effectId)}");
    }

    string Effect(int id) =>
        id > 0 ? $", effect {id} ({Found(Table<CsvEffectCfg>(eAC_CsvEffectCfg).GetData(id), $"effect {id}")?.resName})" : "";

    void FollowStage()
    {
        if (Found(Table<CsvMapCfg>(eAC_CsvMapCfg).GetMapInfoCSV(StageId), $"map {StageId}") is not { } map) return;
        Found(Table<CsvSceneCfg>(eAC_CsvSceneCfg).GetSceneInfo((uint)map.m_CId), $"scene {map.m_CId}");
        News.Tell("");
        News.Tell($"Stage {StageId}, in scene {map.m_CId}: the hero starts at ({map.m_createPos.X}, {map.m_createPos.Y})");
        foreach (var shot in Found(Table<CsvGameShotCfg>(eAC_CsvGameShotCfg).m_Data.Find(StageId), "the stage's shots") ?? [])
        {
            News.Tell($"    shot {shot.WaveId}, until condition {shot.CompleteContionalId}");
            foreach (var eventId in (shot.StartEvents ?? []).Concat(shot.EndEvents ?? []).Where(id => id > 0)) FollowEvent(eventId);
        }
    }

    void FollowEvent(int eventId)
    {
        if (Found(Table<CsvGameEventCfg>(eAC_CsvGameEventCfg).GetCSVData(StageId, eventId), $"event {eventId}") is not { } row) return;
        News.Tell($"        event {eventId}: {row.GameEventType} {string.Join(' ', row.EventParas)}");
        if (row.GameEventType != GameEventType.SpawnMonster) return;
        var spawnerId = StringCfgUtility.ConvertInt(row.EventParas.FirstOrDefault());
        var spawners = Table<CsvMonsterSpawnerCfg>(eAC_CsvMonsterSpawnerCfg);
        if (Found(spawners.GetCSVData(StageId, spawnerId), $"spawner {spawnerId}") is not { } spawner) return;
        if (Found(Table<CsvMonsterCfg>(eAC_CsvMonsterCfg).GetMonsterCSV(spawner.MonsterId), $"monster {spawner.MonsterId}") is { } monster)
            News.Tell(
                $"            spawner {spawnerId}: {spawner.MonsterNumber} of monster {monster.ID}, "
                    + $"{monster.strRemark}, health {monster.lMaxHp}");
    }

    IEnumerator RunTimer()
    {
        const int DueStep = TimerMilliseconds / CFrameTimeMgr.StepMilliseconds;
        Clock.FixedDelta = CFrameTimeMgr.StepMilliseconds / 1000.0;
        _steps = 0;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.ShowTips, text =>
        {
            _heardAt = _steps;
            News.Tell($"    a listener hears \"{text}\" at step {_steps}");
        });
        _timers.RegisterEvent(TimerMilliseconds, () => FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.ShowTips, "Time is up"));
        News.Tell("");
        News.Tell($"A frame timer of {TimerMilliseconds} ms is set");
        yield return Wait.Until(() => _steps > DueStep);
        if (_heardAt != DueStep) Fail($"The timer should have fired at step {DueStep}");
    }

    static T Table<T>(eAllCSV id) where T : CsvExWrapper => CsvMgr.Instance.GetCsv<T>(id);

    T? Found<T>(T? row, string what) where T : class
    {
        if (row == null) Fail($"The tables lack {what}");
        return row;
    }

    void Fail(string text)
    {
        _hasFailed = true;
        News.Tell(text);
    }
}
