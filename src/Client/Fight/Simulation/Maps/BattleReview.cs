namespace ZorvGame;

/// <summary>
/// Watches how the controlled hero fights, so that a lost battle can tell the player what to do otherwise. It changes nothing.
/// </summary>
sealed class BattleReview(CMap map)
{
    /// <summary>It looks around once in so many logic frames.</summary>
    const int FramesBetweenLooks = 8;

    /// <summary>A skill that strikes sooner than this after its mark, in milliseconds, can't be dodged.</summary>
    const int ShortestMark = 700;

    /// <summary>More than the diagonal of any field, in logic units.</summary>
    const int AnyDistance = 200;

    /// <summary>From these shares on, something was done badly.</summary>
    const float ManyMarkedHits = 0.35f, OftenOutOfReach = 0.35f, LongCharged = 0.3f;

    long _damage, _markedDamage;
    int _looks, _looksOutOfReach;
    int _heroLooks, _looksCharged;

    /// <summary>The review of the battle that is shown; null without one.</summary>
    static BattleReview? Current => CMapMgr.Get()?.Review;

    /// <summary>What would have helped most: "circles", "skills" or "reach". Empty if nothing stands out.</summary>
    public static string Lesson => Current?.FindLesson() ?? "";

    /// <summary>How many heroes of the player have fallen.</summary>
    public static int Fallen => CPlayerMgr.All().Count(static hero => hero.getCampId() == CCreature.PlayerSide && hero.IsDie());

    public void NoteDamage(int damage, CCreature? attacker, CCreature target, int skillId)
    {
        if (!target.IsMaster()) return;
        _damage += damage;
        if (attacker is CMonster && BattleTables.Skill(skillId) is { Radius: >= 1, DelayTime: >= ShortestMark })
            _markedDamage += damage;
    }

    /// <summary>Call it in each logic frame.</summary>
    public void Look(int frameIndex)
    {
        if (frameIndex % FramesBetweenLooks != 0 || CPlayerMgr.GetMaster() is not { } leader || leader.IsDie()) return;
        if (map.ScanEnemy(leader, FixedMath.Create(AnyDistance)) is not { } nearest) return;
        _looks++;
        if (leader.DistanceTo(nearest) > leader.SkillRowByIndex(SkillSlot.Attack)?.MaxRange) _looksOutOfReach++;
        foreach (var hero in CPlayerMgr.All())
        {
            if (hero.IsDie()) continue;
            _heroLooks++;
            if (hero.GetEnergyMax() > 0 && hero.GetEnergy() >= hero.GetEnergyMax()) _looksCharged++;
        }
    }

    string FindLesson()
    {
        var circles = _markedDamage / (_damage + 1f) / ManyMarkedHits;
        var reach = _looksOutOfReach / (_looks + 1f) / OftenOutOfReach;
        var skills = _looksCharged / (_heroLooks + 1f) / LongCharged;
        var worst = MathF.Max(circles, MathF.Max(reach, skills));
        if (worst < 1) return "";
        if (worst == circles) return "circles";
        return worst == skills ? "skills" : "reach";
    }
}
