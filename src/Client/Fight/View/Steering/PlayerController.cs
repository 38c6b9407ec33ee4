using System.Numerics;
using Engine.Objects;

namespace ZorvGame;

/// <summary>The player of the character test scene. It keeps the joystick's input.</summary>
sealed class PlayerController : Behaviour
{
    /// <summary>The one that woke last.</summary>
    public static PlayerController? instance;

    /// <summary>Forward in x and right in y. They exceed 1 when the finger is beyond the stick's radius.</summary>
    public Vector2 JoystickInput { get; private set; }

    /// <summary>The joystick is held.</summary>
    public bool hasInput { get; private set; }

    public void HandleInput(float input_x, float input_y, bool isEnd) => (JoystickInput, hasInput) = (new Vector2(input_x, input_y), !isEnd);

    protected override void Awake() => instance = this;
}
