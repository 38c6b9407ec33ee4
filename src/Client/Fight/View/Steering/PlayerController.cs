using System.Numerics;
using Engine.Animating;
using Engine.Drawing;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Drives the figure of the character test scene by keys or a joystick, and has the main camera follow it.</summary>
sealed class PlayerController : Behaviour
{
    /// <summary>The one that woke last.</summary>
    public static PlayerController? instance;

    Animator? animator;
    SampleCharacterController? sampleController;
    float horizonValue, verticalValue;
    bool isPlayPickUp;
    Vector3 _followedPosition;

    /// <summary>What GetFactorX and GetFactorY give at -1 and at 1.</summary>
    [Setting] public Vector2 xFactor { get; set; }
    [Setting] public Vector2 yFactor { get; set; }

    /// <summary>How fast an axis grows while its key is held, and how fast it falls afterwards, in a second.</summary>
    [Setting] public float moveTranlateTime { get; set; } = 2;
    [Setting] public float moveEndTranslateTime { get; set; } = 10;

    /// <summary>Forward in x and right in y. They exceed 1 when the finger is beyond the stick's radius.</summary>
    public Vector2 JoyStickInput { get; private set; }

    /// <summary>The joystick is held.</summary>
    public bool hasInput { get; private set; }

    public void HandleInput(float input_x, float input_y, bool isEnd)
    {
        JoyStickInput = new Vector2(input_x, input_y);
        hasInput = !isEnd;
    }

    /// <summary>An event of the pick-up's clip calls this.</summary>
    public void OnPickUpEnd() => isPlayPickUp = false;

    public float GetFactorX(float percent) => Factor(xFactor, percent);

    public float GetFactorY(float percent) => Factor(yFactor, percent);

    protected override void Awake()
    {
        instance = this;
        sampleController = Get<SampleCharacterController>();
    }

    protected override void FirstStep()
    {
        animator = SceneObject.GetBelow<Animator>();
        _followedPosition = Transform.Position;
    }

    protected override void Step()
    {
        horizonValue = Steer(horizonValue, -Way(Key.A, Key.D));
        verticalValue = Steer(verticalValue, Way(Key.W, Key.S));
        if (Input.KeyDown(Key.F) && !isPlayPickUp)
        {
            isPlayPickUp = true;
            animator?.SetTrigger("pickup");
        }
        var input = hasInput ? JoyStickInput : new Vector2(verticalValue, horizonValue);
        HandleCharacterInput(isPlayPickUp ? Vector2.Zero : input);
    }

    protected override void LateStep()
    {
        Camera.Main?.Transform.Position += Transform.Position - _followedPosition;
        _followedPosition = Transform.Position;
    }

    static float Factor(Vector2 ends, float percent) => (percent < 0 ? ends.X : ends.Y) * MathF.Min(MathF.Abs(percent), 1);

    /// <summary>1 while the first key is held, or else -1 while the second one is.</summary>
    static int Way(Key first, Key second)
    {
        if (Input.PlaceHeld(first)) return 1;
        return Input.PlaceHeld(second) ? -1 : 0;
    }

    float Steer(float value, int goal)
    {
        var step = (float)Clock.Delta * (goal == 0 ? moveEndTranslateTime : moveTranlateTime);
        return value + Math.Clamp(goal - value, -step, step);
    }

    /// <param name="input">Forward in x and right in y, as seen from the camera.</param>
    void HandleCharacterInput(Vector2 input)
    {
        if (sampleController is not { Enabled: true }) return;
        sampleController.SetInputs(new PlayerCharacterInputs(input.X, input.Y, Camera.Main?.Transform.Rotation ?? Quaternion.Identity));
        animator?.SetFlag("move", input != Vector2.Zero);
        animator?.SetFlag("upperbody", input != Vector2.Zero);
    }
}
