using System.Numerics;
using Client.UI.Widgets.Small;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays a battle by hand, through the module behind the control panel, which it runs as the game's script does. This one leaves the
/// controls alone.
/// </summary>
class StagePlayer(PlainPanels panels)
{
    static readonly int[] s_turns = [0, 45, -45, 90, -90, 135, -135, 180];

    bool _isWalking;

    protected static int Frame => PlainBattle.Frame;

    protected BattleControlModule Controls { get; } = new();

    /// <summary>Takes up the controls, which the last player may have left held.</summary>
    public virtual void Begin(CMap map) => HoldAttack(false);

    /// <summary>Call it once in each logic frame.</summary>
    public void Step()
    {
        if (!panels.IsFighting || CPlayerMgr.GetMaster() is not { } leader || leader.IsDie()) return;
        if (panels.IsFirstJoyStick) Controls.m_isFirstJoyStick = true;
        panels.IsFirstJoyStick = false;
        Act(leader);
        Controls.UpdateUI(0, 0);
        Controls.UpdateMasterBattle(isAi: false);
        Controls.WalkIntoReach();
    }

    protected virtual void Act(CMasterPlayer leader) { }

    protected void HoldAttack(bool isHeld) => Controls.OnClickShoot(isHeld ? eDragEvent.Down : eDragEvent.Up, default);

    /// <summary>Holds the stick in a direction, or lets go of it if that is zero.</summary>
    protected void Steer(Vector2 way)
    {
        if (way != Vector2.Zero) Controls.OnMove(isReleased: false, way);
        else if (_isWalking) Controls.OnMove(isReleased: true, default);
        _isWalking = way != Vector2.Zero;
    }

    protected static bool IsCharged(CPlayer hero) => !hero.IsDie() && hero.GetEnergy() >= hero.GetEnergyMax();

    /// <summary>The directions around the wanted one, the nearest first.</summary>
    protected static IEnumerable<Vector2> WaysAround(Vector2 wanted) => s_turns.Select(turn =>
        Vector2.Transform(Vector2.Normalize(wanted), Matrix3x2.CreateRotation(float.DegreesToRadians(turn))));

    protected static bool IsFree(CMasterPlayer leader, Vector2 step) => leader.Map.IsCanGo(leader.m_curPos + new Vector2d(step.X, step.Y));

    /// <summary>The direction nearest to the wanted one in which nothing stands in the way; zero if there is none.</summary>
    protected static Vector2 FreeWay(CMasterPlayer leader, Vector2 wanted) =>
        WaysAround(wanted).FirstOrDefault(way => IsFree(leader, way) && IsFree(leader, way * 3));
}
