using System.Numerics;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays as well as one can who only does simple things: he holds the attack button, presses portraits that glow, and walks out of the
/// circles that are marked on the ground. He misses none, and always knows who is in reach.
/// </summary>
sealed class SimplePlayer(PlainPanels panels) : StagePlayer(panels)
{
    /// <summary>What he needs to see a circle, and between two presses of one portrait; in logic frames.</summary>
    const int ReactionFrames = 5, PressInterval = 12;

    /// <summary>How far beyond a circle's edge he feels safe, in logic units.</summary>
    const float Margin = 0.7f;

    /// <summary>How far he looks for safe ground, in logic units.</summary>
    const int LongestEscape = 16;

    /// <summary>The share of the attack's range at which he stops walking.</summary>
    const float Reach = 0.8f;

    readonly Circles _circles = new();
    readonly Dictionary<long, int> _pressed = [];

    public override void Begin(CMap map)
    {
        base.Begin(map);
        _circles.Watch(map, static () => ReactionFrames);
    }

    /// <summary>He lets go of the attack button while he leaves a circle, because each shot holds the leader up.</summary>
    protected override void Act(CMasterPlayer leader)
    {
        PressPortraits();
        var escape = WayOut(leader);
        HoldAttack(escape == null);
        Steer(escape ?? WayToEnemy(leader));
    }

    void PressPortraits()
    {
        foreach (var hero in CPlayerMgr.All())
        {
            if (!IsCharged(hero) || _pressed.GetValueOrDefault(hero.GetId(), -PressInterval) + PressInterval > Frame) continue;
            _pressed[hero.GetId()] = Frame;
            Controls.OnClickHeroHead(hero.GetId());
        }
    }

    /// <summary>Toward the nearest ground outside all marked circles; null if the leader stands on such ground.</summary>
    Vector2? WayOut(CMasterPlayer leader)
    {
        var place = leader.m_curPos.ToVector2();
        if (_circles.Around(place, Margin) == null) return null;
        for (var reach = 1; reach <= LongestEscape; reach++)
            foreach (var way in WaysAround(-Vector2.UnitY))
                if (_circles.Around(place + way * reach, Margin) == null && IsFree(leader, way * reach)) return way;
        return -Vector2.UnitY;
    }

    /// <summary>Zero once the attack reaches the nearest enemy.</summary>
    static Vector2 WayToEnemy(CMasterPlayer leader)
    {
        var enemy = CMonsterMgr.All().Where(static monster => monster.CanBeTargeted()).MinBy(leader.DistanceTo);
        var range = leader.SkillRowByIndex(SkillSlot.Attack)!.MaxRange * Reach;
        return enemy == null || leader.DistanceTo(enemy) < range ? Vector2.Zero
            : FreeWay(leader, (enemy.m_curPos - leader.m_curPos).ToVector2());
    }
}
