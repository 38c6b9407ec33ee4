using Engine;

namespace ZorvGame;

/// <summary>
/// Collects the resource ids of a battle from the tables. The walk for a preload takes only the skills that the current map allows, puts
/// effects before models, and reports unknown monsters. The walk for a download also takes the effects of charges and impacts.
/// </summary>
sealed class ResourceWalk
{
    /// <summary>The coin and the guide's overlay, which every scene needs.</summary>
    static readonly int[] s_always = [CViewDropCoins.CoinResource, GuideMgr.ForceGuideResId];

    const int MonsterWithoutDownload = 130000;

    /// <summary>The impact logic whose first parameter names an effect.</summary>
    const int EffectLogic = 18;

    readonly bool _forDownload;

    /// <summary>What was found, in the order of the walk. It may have an id twice, and ids of 0 for what the tables don't name.</summary>
    readonly List<(int Id, bool IsEffect)> _found = [];

    ResourceWalk(bool forDownload) => _forDownload = forDownload;

    /// <summary>If monsterIds is null, the monsters that the scene's row lists are left out too.</summary>
    public static int[] ToPreload(CsvSceneInfo scene, int[]? heroIds, int[]? monsterIds)
    {
        var walk = new ResourceWalk(forDownload: false);
        walk.AddHeroes(heroIds);
        if (monsterIds != null) walk.AddMonsters(monsterIds.Concat(scene.m_reLoadMonsterId));
        var effectsFirst = walk._found.OrderByDescending(found => found.IsEffect).Select(found => found.Id);
        return Distinct([.. scene.m_ReLoadTimeLineResId, .. effectsFirst, .. LastOf(scene)]);
    }

    public static int[] ToDownload(int mapId, int[]? heroIds)
    {
        var walk = new ResourceWalk(forDownload: true);
        walk.AddHeroes(heroIds);
        if (BattleTables.Map(mapId) is not { } map || BattleTables.Scene(map.m_CId) is not { } scene)
            return Distinct(walk._found.Select(found => found.Id));
        walk.AddModel((int)scene.m_ResID);
        var placed = BattleTables.Placements(mapId).Select(row => row.nMonsterID).Where(id => id != MonsterWithoutDownload);
        walk.AddMonsters(scene.m_reLoadMonsterId.Concat(placed));
        return Distinct([.. walk._found.Select(found => found.Id), .. scene.m_ReLoadTimeLineResId, .. LastOf(scene)]);
    }

    static int[] LastOf(CsvSceneInfo scene) => [.. scene.m_ReLoadEffectResId, .. scene.m_ReLoadSoundResId, .. s_always];

    static int[] Distinct(IEnumerable<int> ids) => [.. ids.Where(id => id > 0).Distinct()];

    void AddHeroes(int[]? heroIds)
    {
        foreach (var heroId in heroIds ?? [])
        {
            AddModel(BattleTables.Hero(heroId)?.SkinID ?? 0);
            foreach (var skill in (BattleTables.StartSkills?.GetPlayerSkill(heroId) ?? []).Values)
                if (_forDownload || CMapMgr.Get()?.IsPlayerInitSkillTypeValid(skill.SkillType) != false) AddSkill(skill.nSkillId);
        }
    }

    void AddMonsters(IEnumerable<int> monsterIds)
    {
        foreach (var id in monsterIds.Where(id => id != 0).Distinct())
        {
            if (BattleTables.Monster(id) is { } monster)
            {
                AddModel(monster.nNpcModelID);
                foreach (var skillId in monster.lSkill.Append(monster.DieSkill)) AddSkill(skillId);
            }
            else if (!_forDownload) Log.Error("fight", "地图NPC表中所填的怪物信息为空，请检查：" + id);
        }
    }

    void AddModel(int resourceId) => _found.Add((resourceId, IsEffect: false));

    void AddSkill(int skillId)
    {
        if (skillId < 1 || BattleTables.Skill(skillId) is not { } skill) return;
        foreach (var step in BattleTables.SkillSteps(skill.ShowId)) AddEffect(step.effectId);
        if (!_forDownload) return;
        AddEffect(skill.ChargeShowId);
        var impactIds = skill.data.Where(id => id > 0).SelectMany(id => BattleTables.SkillData(id)?.Param ?? []).Where(id => id > 0);
        foreach (var impact in impactIds.Select(BattleTables.Impact).OfType<CImpactBuffCsvInfo>())
        {
            AddEffect(impact.EffectId);
            if (impact.LogicId == EffectLogic) AddEffect(impact.ParamValue1);
        }
    }

    /// <summary>Adds an effect's resource and its sound. A sound's row id is also its resource id.</summary>
    void AddEffect(int effectId)
    {
        if (effectId < 1) return;
        if (BattleTables.Effect(effectId) is { } effect) _found.AddRange((effect.resId, IsEffect: true), (effect.soundId, IsEffect: true));
        else Log.Warning("fight", "技能表配了特效id，但是特效表没有：" + effectId);
    }
}
