using static ZorvGame.CreatureProp;
using static ZorvGame.eSelect_Targe;

namespace ZorvGame;

// Whom a skill is aimed at. Among equals, the creature that comes first in its registry wins.
partial class CMap
{
    /// <summary>Called before each area scan, for debug displays that draw the shapes.</summary>
    public Action<TScanAeSkill>? AreaScanned { get; set; }

    public void Scan(in TScanAeSkill request)
    {
        AreaScanned?.Invoke(request);
        CScanMgr.ScanAeSkill.Run(this, request);
    }

    public void Scan(in TScanAeSkillBarrier request) => CScanMgr.ScanAeSkillBarrier.Run(this, request);

    public CCreature? Scan(in TScanAeSkillFly request) => CScanMgr.ScanAeSkillFly.Run(this, request);

    public CCreature? Scan(in TScanEnemy request) => CScanMgr.ScanEnemy.Run(this, request);

    /// <summary>The nearest enemy that is closer than a fixed-point radius.</summary>
    public virtual CCreature? ScanEnemy(CCreature creature, long radius) => Scan(new TScanEnemy(creature, radius));

    /// <summary>Whether an AI may pick this monster. While CurrentBoss lives, no other real boss may be picked.</summary>
    public bool IsMonsterCanScan(CMonster monster) => !monster.IsRealBoss() || CurrentBoss == null || CurrentBoss.IsDie()
        || CurrentBoss == monster;

    /// <summary>Appends the targets of a mode that needs no aim, and returns false for any other. The radius is in whole units.</summary>
    public bool CalculateTargetList(CCreature caster, List<CCreature> targets, TargetType mode, bool selfCamp, int radius = 0)
    {
        switch (mode)
        {
            case TargetType.Target_Self:
                targets.Add(caster);
                return true;
            case TargetType.Target_AeAroundSelf:
                Scan(new TScanAeSkill(caster, targets, caster.m_curPos, FixedMath.Create(radius), selfCamp));
                return true;
            case TargetType.Target_MinHPPlayer:
                // In a card battle, heroes fight on both sides.
                var camp = selfCamp && IsCardMap() ? caster.getCampId() : (int?)null;
                if (CPlayerMgr.GetMinHPPercentPlayer(MapId, camp) is { } weakest) targets.Add(weakest);
                return true;
            case TargetType.Target_All:
                AddAll(caster, targets, selfCamp);
                return true;
            case TargetType.NearestFrontRowHero:
                if (FindFrontRowHero(caster, selfCamp) is { } nearest) targets.Add(nearest);
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// The target for click types such as "least health" or "highest attack". Other click types, and a search
    /// that finds no hero, give the fallback.
    /// </summary>
    public virtual CCreature? GetSkillTarget(CCreature caster, eSelect_Targe clickType, bool selfCamp, CCreature? fallback = null)
    {
        if (!PicksByMeasure(clickType)) return fallback;
        if (!selfCamp) return GetOneTargetEnemeyDefault(caster);
        return PickHero(caster, clickType, selfCamp, energyToBeat: -1) ?? fallback;
    }

    /// <summary>The nearest real boss, or else the nearest monster.</summary>
    public CCreature? GetOneTargetEnemeyDefault(CCreature caster)
    {
        CMonster? pick = null;
        foreach (var monster in CMonsterMgr.All(MapId))
        {
            if (!monster.CanBeTargeted()) continue;
            var isSameRank = pick == null || monster.IsRealBoss() == pick.IsRealBoss();
            if (isSameRank ? IsNearer(monster, pick, caster) : monster.IsRealBoss()) pick = monster;
        }
        return pick;
    }

    protected static bool PicksByMeasure(eSelect_Targe clickType) => clickType is >= Target_MinHPCreature and <= Target_MaxEnergyCreature;

    protected static bool IsNearer(CCreature candidate, CCreature? pick, CCreature caster) =>
        pick == null || Vector2d.SqrDistance(candidate.m_curPos, caster.m_curPos) < Vector2d.SqrDistance(pick.m_curPos, caster.m_curPos);

    /// <summary>Whether a skill for the caster's own side, or for the other, may pick a hero. Here all heroes are on one side.</summary>
    protected virtual bool MayPick(CCreature caster, CPlayer hero, bool selfCamp) => !hero.IsDie();

    /// <summary>
    /// With selfCamp, adds all heroes. Otherwise it fills five places with monsters; a real boss gets the last place and all spare ones.
    /// </summary>
    protected virtual void AddAll(CCreature caster, List<CCreature> targets, bool selfCamp)
    {
        if (selfCamp)
        {
            AddHeroes(caster, targets, selfCamp);
            return;
        }
        CMonster? boss = null;
        foreach (var monster in CMonsterMgr.All(MapId))
        {
            if (!monster.CanBeTargeted() || !monster.HasRunningAi) continue;
            if (monster.IsRealBoss()) boss = monster;
            if (targets.Count < PVPConst.MAX_ONE_SIDE) targets.Add(monster);
            if (boss != null && targets.Count == PVPConst.MAX_ONE_SIDE) break;
        }
        if (boss == null) FillWithRepeats(targets);
        else if (targets.Count == PVPConst.MAX_ONE_SIDE) targets[^1] = boss;
        else while (targets.Count < PVPConst.MAX_ONE_SIDE) targets.Add(boss);
    }

    protected void AddHeroes(CCreature caster, List<CCreature> targets, bool selfCamp)
    {
        foreach (var hero in CPlayerMgr.All(MapId))
            if (MayPick(caster, hero, selfCamp)) targets.Add(hero);
    }

    /// <summary>Fills a list that is neither empty nor full with random repeats. Of several entries, the last is never drawn.</summary>
    protected void FillWithRepeats(List<CCreature> targets)
    {
        var count = targets.Count;
        while (count > 0 && targets.Count < PVPConst.MAX_ONE_SIDE)
            targets.Add(targets[ServerManager.GetRand(0, count - 1, RandomTag.General)]);
    }

    /// <summary>
    /// The hero with the best score for the click type; scores are negated where the least wins. Null if nobody beats the initial best.
    /// </summary>
    protected CCreature? PickHero(CCreature caster, eSelect_Targe clickType, bool selfCamp, int energyToBeat)
    {
        CCreature? pick = null;
        long best = clickType switch
        {
            Target_MinHPCreature or Target_MinDefCreature => -int.MaxValue,
            Target_MaxEnergyCreature => energyToBeat,
            _ => 0,
        };
        foreach (var hero in CPlayerMgr.All(MapId))
        {
            if (!MayPick(caster, hero, selfCamp)) continue;
            var score = clickType switch
            {
                Target_MinHPCreature => -(long)hero.GetHP(),
                Target_MinDefCreature => -(long)hero.GetPropNum(CREATURE_PROPID_RUNE_DEFENCE),
                Target_MaxDistanceCreature => Vector2d.SqrDistance(hero.m_curPos, caster.m_curPos),
                Target_MaxAtkCreature => hero.GetPropNum(CREATURE_PROPID_RUNE_ATTACK),
                _ => hero.GetEnergy(),
            };
            if (score > best)
            {
                best = score;
                pick = hero;
            }
        }
        return pick;
    }

    /// <summary>The nearest other hero of the wanted side who has seat 1 or 2.</summary>
    CCreature? FindFrontRowHero(CCreature caster, bool selfCamp)
    {
        CCreature? pick = null;
        foreach (var hero in CPlayerMgr.All(MapId))
            if (hero != caster && caster.IsAlliedWith(hero) == selfCamp && hero.GetBattleIndex() is 1 or 2 && IsNearer(hero, pick, caster))
                pick = hero;
        return pick;
    }
}
