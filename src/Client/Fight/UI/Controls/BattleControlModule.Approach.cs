using System.Numerics;
using Client.UI.Widgets.Joysticks;

namespace ZorvGame;

// A held attack leads the hero to somebody whom it can hit.
sealed partial class BattleControlModule
{
    /// <summary>More than the diagonal of any field, in logic units.</summary>
    const int AnyDistance = 200;

    /// <summary>The hero is walking to an enemy without the stick.</summary>
    bool _isApproaching;

    /// <summary>
    /// Scripts call this in each frame that the player fights by hand. While he holds the attack with nobody in reach, and leaves the stick
    /// alone, the hero walks to the nearest enemy.
    /// </summary>
    public void WalkIntoReach()
    {
        if (m_master is not { } master || master.IsDie()) return;
        if (m_curMoveJoyStick == eJoyStickEvent.Drag)
        {
            _isApproaching = false;
            return;
        }

        var enemy = IsAttackHeld ? EnemyOutOfReach(master) : null;
        if (enemy == null)
        {
            if (_isApproaching) StopMoving();
            _isApproaching = false;
            return;
        }

        // Whoever slides along an obstacle gets round it by himself.
        if (_isApproaching && master.IsSliding && !m_isFirstJoyStick) return;
        _isApproaching = true;
        m_moveDir = CAlgoFP.CalcDir(enemy.m_curPos, master.m_curPos).ToVector3();
        m_moveAngle = CAlgo.angle(m_moveDir, Vector2.UnitY);
        MasterMove();
    }

    /// <summary>The nearest enemy; null if the attack reaches somebody, or if there is nobody.</summary>
    static CCreature? EnemyOutOfReach(CMasterPlayer master) =>
        master.SkillRowByIndex(SkillSlot.Attack) is { } attack && master.GetTarget(attack.Id, attack.AimRange) == null
            ? master.Map.ScanEnemy(master, FixedMath.Create(AnyDistance))
            : null;
}
