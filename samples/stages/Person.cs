using System.Numerics;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays as people do. He holds the attack button, taps portraits that glow, and runs straight out of marked circles. He knows no ranges
/// and overlooks every third circle. He reacts to what he sees after 0.5 to 0.8 seconds, does one thing at a time, and two in a second
/// at most.
/// </summary>
sealed class Person(PlainPanels panels, int seed) : StagePlayer(panels)
{
    /// <summary>In logic frames of 64 ms.</summary>
    const int FastestReaction = 8, SlowestReaction = 12, BetweenActions = 8;
    const int OverlookedCircle = 3;

    /// <summary>Beside the heroes' uids, which stand for their portraits, what he can react to.</summary>
    const long SafeGround = -1, FreeButton = -2;

    readonly Random _random = new(seed);
    readonly Circles _circles = new();

    /// <summary>The frame from which he reacts to each thing that he sees.</summary>
    readonly Dictionary<long, int> _reactions = [];

    int _circleCount, _freeFrom;

    /// <summary>Where he is running; zero while he stands.</summary>
    Vector2 _way;

    public override void Begin(CMap map)
    {
        base.Begin(map);
        _circles.Watch(map, () => ++_circleCount % OverlookedCircle == 0 ? null : Reaction());
    }

    protected override void Act(CMasterPlayer leader)
    {
        var circle = _circles.Around(leader.m_curPos.ToVector2(), margin: 0);
        See(SafeGround, _way != Vector2.Zero && circle == null);
        See(FreeButton, !Controls.IsAttackHeld);
        foreach (var hero in CPlayerMgr.All()) See(hero.GetId(), IsCharged(hero));
        if (Frame >= _freeFrom && DoOneThing(leader, circle)) _freeFrom = Frame + BetweenActions;
    }

    int Reaction() => _random.Next(FastestReaction, SlowestReaction + 1);

    void See(long thing, bool isThere)
    {
        if (!isThere) _reactions.Remove(thing);
        else if (!_reactions.ContainsKey(thing)) _reactions[thing] = Frame + Reaction();
    }

    bool ReactsTo(long thing) => _reactions.TryGetValue(thing, out var from) && Frame >= from && _reactions.Remove(thing);

    bool DoOneThing(CMasterPlayer leader, Vector2? circle)
    {
        if (circle is { } centre) return RunFrom(leader, centre);
        if (_way != Vector2.Zero)
        {
            if (!ReactsTo(SafeGround)) return false;
            _way = Vector2.Zero;
            Steer(_way);
            return true;
        }
        if (ReactsTo(FreeButton))
        {
            HoldAttack(true);
            return true;
        }
        foreach (var hero in CPlayerMgr.All())
        {
            if (!ReactsTo(hero.GetId())) continue;
            Controls.OnClickHeroHead(hero.GetId());
            return true;
        }
        return false;
    }

    /// <summary>He turns only when something stands in his way.</summary>
    bool RunFrom(CMasterPlayer leader, Vector2 centre)
    {
        if (_way != Vector2.Zero && IsFree(leader, _way)) return false;
        var away = leader.m_curPos.ToVector2() - centre;
        _way = FreeWay(leader, away.Length() > 0.1f ? away : -Vector2.UnitY);
        Steer(_way);
        return true;
    }
}
