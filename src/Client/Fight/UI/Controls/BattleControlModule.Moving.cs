using System.Numerics;
using Client.UI.Widgets.Joysticks;
using Engine;
using Engine.Drawing;
using Engine.Inputs;

namespace ZorvGame;

// The move stick. A held stick sends a command only when it turns, or when the battle has stopped the hero.
sealed partial class BattleControlModule
{
    /// <summary>A smaller turn of the stick, in degrees, sends no new command.</summary>
    const float LeastTurn = 5;

    /// <summary>Drag while the stick is held, Up after its release.</summary>
    public static eJoyStickEvent m_curMoveJoyStick;

    /// <summary>The next move step sends its direction even if that hasn't changed.</summary>
    public bool m_isFirstJoyStick = true;

    /// <summary>The direction in the world that was last sent; zero after a release.</summary>
    public Vector3 m_curVelocity;

    /// <summary>The stick's direction in the world.</summary>
    public Vector3 m_moveDir;

    /// <summary>The stick's direction on the screen, in degrees clockwise from up.</summary>
    public float m_moveAngle;

    /// <summary>
    /// The stick was released while the hero took no commands. A move may still wait in his queue, so the stop follows later.
    /// </summary>
    bool _owesStop;

    /// <summary>The keys that steer, as they are written on this keyboard: "W A S D".</summary>
    public string SteeringKeys => string.Join(' ', ((Key[])[Key.W, Key.A, Key.S, Key.D]).Select(Host.Window.LetterAt));

    bool IsAutomatic => m_ui is { isAutoPlay: true };

    public void OnMoveEvent(eJoyStickEvent stickEvent, MoveJoyStick stick) => OnMove(stickEvent == eJoyStickEvent.Up, stick.GetOffset());

    public void OnMove(bool isReleased, Vector2 offset)
    {
        if (isReleased) StopMoving();
        if (isReleased || m_master?.IsDie() == true) return;
        m_curMoveJoyStick = eJoyStickEvent.Drag;
        var onScreen = offset == Vector2.Zero ? Vector3.Zero : Vector3.Normalize(new Vector3(offset.X, 0, offset.Y));
        m_moveAngle = CAlgo.angle(onScreen, Vector2.UnitY);

        // The camera's right axis has its yaw without its pitch, even when it looks straight down.
        var right = Camera.Main?.Transform.Right ?? Vector3.UnitX;
        m_moveDir = Vector3.Transform(onScreen, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(-right.Z, right.X)));
        MasterMove();
    }

    public void MasterMove()
    {
        if (m_isFirstJoyStick || Vector3.Dot(m_curVelocity, m_moveDir) < MathF.Cos(LeastTurn * Maths.DegreesToRadians)) PushMoveCommand();
    }

    public void PushMoveCommand()
    {
        if (m_moveDir == Vector3.Zero || m_master is not { } master || master.IsLimitMove()) return;
        m_curVelocity = m_moveDir;
        m_isFirstJoyStick = false;
        _owesStop = false;
        master.SendMoveMessage(new CmdFspLogicMove(m_moveDir, m_moveAngle));
    }

    public override void UpdateUI(float fTime, float fDTime)
    {
        base.UpdateUI(fTime, fDTime);
        SendOwedStop();
        if (m_curMoveJoyStick != eJoyStickEvent.Drag || m_master is not { } master || master.IsDie()) return;
        if (master.IsLimitMove()) m_isFirstJoyStick = true;
        else MasterMove();
    }

    /// <summary>Forgets the direction even of a dead hero, who would otherwise run off when he is revived.</summary>
    void StopMoving()
    {
        ForgetStick();
        if (m_master?.IsDie() == true) return;
        m_curVelocity = Vector3.Zero;
        _owesStop = true;
        SendOwedStop();
    }

    /// <summary>
    /// While the hero takes no commands, the stop would be lost, so it waits. It goes at once if the AI has taken over, so that he doesn't
    /// walk on.
    /// </summary>
    void SendOwedStop()
    {
        if (!_owesStop || (!IsAutomatic && m_master?.IsLimitMove() == true)) return;
        _owesStop = false;
        m_master?.SendStopMoveMessage();
    }

    void ForgetStick()
    {
        m_curMoveJoyStick = eJoyStickEvent.Up;
        m_moveDir = Vector3.Zero;
        m_isFirstJoyStick = true;
    }
}
