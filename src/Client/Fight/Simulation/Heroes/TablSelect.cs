namespace ZorvGame;

/// <summary>
/// Chooses the controlled hero's target, preferring enemies that are straight ahead and near. It caches the candidates until he
/// has moved or they have aged. It also lists the monsters that he can collect.
/// </summary>
static class TablSelect
{
    /// <summary>The cache is renewed once the hero has moved this many units, or when it is older than s_ReScanTime milliseconds.</summary>
    const int s_ScanMaxDis = 2;
    const int s_ReScanTime = 1000;

    /// <summary>Within this many degrees of the facing, a candidate counts as straight ahead.</summary>
    const int AheadAngle = 15;

    static readonly List<CCreature> s_ListCreature = [];
    static readonly List<CCreature> s_ListInteractMapMon = [];
    static Vector2d s_LastScanPoints;
    static long s_LastScanTime;

    /// <summary>Forgets the previous battle.</summary>
    public static void Clear()
    {
        s_ListCreature.Clear();
        s_ListInteractMapMon.Clear();
        s_LastScanPoints = Vector2d.zero;
        s_LastScanTime = 0;
    }

    public static void DropCandidates() => s_ListCreature.Clear();

    /// <summary>Makes the choice of OnFindNearMonster the hero's target.</summary>
    public static void OnTable(float distance, bool nearest) => CPlayerMgr.GetMaster()?.m_target = OnFindNearMonster(distance, nearest);

    /// <summary>With nearest, the distance also counts among enemies that are not straight ahead.</summary>
    public static CCreature? OnFindNearMonster(float distance, bool nearest)
    {
        if (CPlayerMgr.GetMaster() is not { } master) return null;
        var now = (long)master.CurrentFrame * EGameFSP.clientFrameMsTime;
        var hasMoved = Vector2d.Distance(master.m_curPos, s_LastScanPoints) >= FixedMath.Create(s_ScanMaxDis);
        if (!hasMoved && now - s_LastScanTime <= s_ReScanTime && SelectNext(master, nearest) is { } cached) return cached;

        ReScan(master, distance);
        s_LastScanPoints = master.m_curPos;
        s_LastScanTime = now;
        return SelectNext(master, nearest);
    }

    public static void AddInteractMapMon(CCreature monster)
    {
        if (!s_ListInteractMapMon.Contains(monster)) s_ListInteractMapMon.Add(monster);
        UpdateBattleUi();
    }

    public static void RemoveInteractMapMon(CCreature monster)
    {
        s_ListInteractMapMon.Remove(monster);
        UpdateBattleUi();
    }

    /// <summary>Makes the best monster that can be collected the hero's target.</summary>
    public static void OnTableInteractBuild(float distance)
    {
        if (CPlayerMgr.GetMaster() is not { } master) return;
        foreach (var monster in s_ListInteractMapMon) Measure(master, monster, distance);
        master.m_target = Best(s_ListInteractMapMon, nearest: false);
    }

    static void UpdateBattleUi() => BattleOutput.Panels.SetShootCollectBtnActive(s_ListInteractMapMon.Count > 0);

    static void ReScan(CMasterPlayer master, float distance)
    {
        s_ListCreature.Clear();
        for (var kind = EThingType.THINGCLASS_ACTOR; kind <= EThingType.THINGCLASS_MONSTER; kind++)
        {
            foreach (CCreature creature in master.Map.GetObjList(kind).Values)
                if (Measure(master, creature, distance)) s_ListCreature.Add(creature);
        }
    }

    /// <summary>
    /// Stores the distance and the angle of an enemy within the limit. For any other creature it stores nothing and returns false.
    /// </summary>
    static bool Measure(CMasterPlayer master, CCreature creature, float limit)
    {
        if (!master.isEnemy(creature)) return false;
        var distance = master.DistanceTo(creature);
        if (distance > limit) return false;
        creature.m_Distance = distance;
        creature.m_ViewAngle = master.m_dirPos.Angle(creature.m_curPos - master.m_curPos);
        return true;
    }

    /// <summary>The monster that the player has locked on to wins, if it is a candidate.</summary>
    static CCreature? SelectNext(CMasterPlayer master, bool nearest) =>
        CMonsterMgr.Get(CMonsterMgr.GetSelectedMonster(master.MapID), master.MapID) is { } selected && !selected.IsDie()
            && s_ListCreature.Contains(selected)
            ? selected
            : Best(s_ListCreature, nearest);

    static CCreature? Best(List<CCreature> candidates, bool nearest)
    {
        CCreature? best = null;
        foreach (var candidate in candidates)
        {
            if (candidate.IsDie()) continue;
            if (best == null || Beats(candidate, best, nearest)) best = candidate;
        }
        return best;
    }

    /// <summary>Until an enemy straight ahead has been found, only the angle counts, unless nearest is set.</summary>
    static bool Beats(CCreature candidate, CCreature best, bool nearest) =>
        nearest || best.m_ViewAngle <= AheadAngle
            ? GetPriorityValue(candidate) < GetPriorityValue(best)
            : candidate.m_ViewAngle < best.m_ViewAngle;

    /// <summary>Lower is better; ten degrees weigh as much as one unit.</summary>
    static double GetPriorityValue(CCreature creature) => creature.m_Distance + creature.m_ViewAngle / 10;
}
