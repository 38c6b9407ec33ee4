using Client.UI.Widgets.Joysticks;

namespace ZorvGame;

/// <summary>The joystick of the character test scene, which also feeds that scene's PlayerController.</summary>
sealed class PlayerJoyStick : MoveJoyStick
{
    protected override void PlayerInput(eJoyStickEvent evt)
    {
        var input = GetOffset() / m_moveRadius;
        if (PlayerController.instance != null) PlayerController.instance.HandleInput(input.Y, input.X, evt == eJoyStickEvent.Up);
    }
}
