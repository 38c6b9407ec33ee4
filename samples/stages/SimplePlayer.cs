using System.Numerics;
using Client.UI.Widgets.Small;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays as a person does who has understood the game: he holds the attack button, presses portraits that glow, and walks
/// out of the circles that are marked on the ground. He acts through the module behind the control panel. An idle player
/// has the same module, and leaves it alone.
/// </summary>
sealed class SimplePlayer(PlainPanels panels, bool isIdle)
{
    /// <summary>What a person needs to see a circle, and between two presses of one portrait; in logic frames.</summary>
    const int ReactionFrames = 5, PressInterval = 12;

    /// <summary>Skills that strike sooner than this after their mark, in milliseconds, can't be dodged.</summary>
    const int ShortestMark = 700;

    /// <summary>How far beyond a circle's edge he feels safe, in logic units.</summary>
    const float Margin = 0.7f;

    /// <summary>How far he looks for safe ground, in logic units.</summary>
    const int LongestEscape = 16;

    /// <summary>The share of the attack's range at which he stops walking.</summary>
    const float Reach = 0.8f;

    static readonly int[] s_turns = [0, 45, -45, 90, -90, 135, -135, 180];

    readonly BattleControlModule _controls = new();
    readonly List<(Vector2 Centre, float Radius, int From, int To)> _marks = [];
    readonly Dictionary<long, int> _pressed = [];
    bool _isWalking;

    static int Frame => PlainBattle.Frame;

    /// <summary>Takes up the controls, which his predecessor may have left held, and watches the ground for marks.</summary>
    public void Begin(CMap map)
    {
        _controls.OnClickShoot(eDragEvent.Up, default);
        map.SkillCast += Notice;
    }

    /// <summary>Call it once in each logic frame.</summary>
    public void Step()
    {
        if (!panels.IsFighting || CPlayerMgr.GetMaster() is not { } leader || leader.IsDie()) return;
        if (!isIdle)
        {
            PressPortraits();
            if (panels.IsFirstJoyStick) _controls.m_isFirstJoyStick = true;
            panels.IsFirstJoyStick = false;
            Steer(leader);
            _controls.UpdateUI(0, 0);
        }
        _controls.UpdateMasterBattle(isAi: false);
    }

    void Notice(CCreature caster, SkillCsvInfo skill)
    {
        if (!caster.IsMonster() || skill.Radius < 1 || skill.DelayTime < ShortestMark) return;
        var isAroundCaster = skill.TargetingLogic == TargetType.Target_AeAroundSelf;
        var centre = isAroundCaster ? caster.m_curPos : caster.GetTarDepParams(skill.Id).m_targetPosition;
        _marks.Add((centre.ToVector2(), skill.Radius + 1, Frame + ReactionFrames,
            Frame + skill.DelayTime / EGameFSP.clientFrameMsTime + 2));
    }

    void PressPortraits()
    {
        foreach (var hero in CPlayerMgr.All())
        {
            if (hero.IsDie() || hero.GetEnergy() < hero.GetEnergyMax()
                || _pressed.GetValueOrDefault(hero.GetId(), -PressInterval) + PressInterval > Frame) continue;
            _pressed[hero.GetId()] = Frame;
            _controls.OnClickHeroHead(hero.GetId());
        }
    }

    /// <summary>He lets go of the attack button while he leaves a circle, because each shot holds the leader up.</summary>
    void Steer(CMasterPlayer leader)
    {
        var escape = WayOut(leader);
        _controls.OnClickShoot(escape == null ? eDragEvent.Down : eDragEvent.Up, default);
        var way = escape ?? WayToEnemy(leader);
        if (way != Vector2.Zero) _controls.OnMove(isReleased: false, way);
        else if (_isWalking) _controls.OnMove(isReleased: true, default);
        _isWalking = way != Vector2.Zero;
    }

    /// <summary>Toward the nearest ground outside all marked circles; null if the leader stands on such ground.</summary>
    Vector2? WayOut(CMasterPlayer leader)
    {
        var place = leader.m_curPos.ToVector2();
        _marks.RemoveAll(static mark => mark.To < Frame);
        if (!IsMarked(place)) return null;
        for (var reach = 1; reach <= LongestEscape; reach++)
        {
            foreach (var turn in s_turns)
            {
                var way = Vector2.Transform(-Vector2.UnitY, Matrix3x2.CreateRotation(float.DegreesToRadians(turn)));
                if (!IsMarked(place + way * reach) && IsFree(leader, way * reach)) return way;
            }
        }
        return -Vector2.UnitY;
    }

    bool IsMarked(Vector2 place)
    {
        foreach (var mark in _marks)
            if (mark.From <= Frame && Vector2.Distance(mark.Centre, place) < mark.Radius + Margin) return true;
        return false;
    }

    /// <summary>Zero once the attack reaches the nearest enemy.</summary>
    static Vector2 WayToEnemy(CMasterPlayer leader)
    {
        var enemy = CMonsterMgr.All().Where(static monster => monster.CanBeTargeted()).MinBy(leader.DistanceTo);
        var range = leader.SkillRowByIndex(SkillSlot.Attack)!.MaxRange * Reach;
        return enemy == null || leader.DistanceTo(enemy) < range ? Vector2.Zero
            : Free(leader, (enemy.m_curPos - leader.m_curPos).ToVector2());
    }

    /// <summary>The direction nearest to the wanted one in which nothing stands in the way.</summary>
    static Vector2 Free(CMasterPlayer leader, Vector2 wanted)
    {
        foreach (var turn in s_turns)
        {
            var way = Vector2.Transform(Vector2.Normalize(wanted), Matrix3x2.CreateRotation(float.DegreesToRadians(turn)));
            if (IsFree(leader, way) && IsFree(leader, way * 3)) return way;
        }
        return Vector2.Zero;
    }

    static bool IsFree(CMasterPlayer leader, Vector2 step) => leader.Map.IsCanGo(leader.m_curPos + new Vector2d(step.X, step.Y));
}
