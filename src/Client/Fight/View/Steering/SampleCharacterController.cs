using System.Numerics;
using Engine;
using Engine.Frames;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Steers a figure of the character test scene by input that is relative to a camera.</summary>
sealed class SampleCharacterController : Behaviour
{
    public enum Orientation { TowardsCamera, TowardsMovement }

    [Setting] public Orientation OrientationMethod;

    /// <summary>How fast the figure turns: the angle that is left shrinks by the factor e this many times a second.</summary>
    [Setting] public float TurnSpeed = 10;

    Vector3 _moveInputVector, _lookInputVector;

    public CharacterMotor Motor => field ??= SceneObject.GetOrAdd<CharacterMotor>();

    /// <summary>The last input as (right, 0, forward), no longer than 1.</summary>
    public Vector3 inptMaxRangeVector { get; private set; }

    /// <summary>The input holds until the next call.</summary>
    public void SetInputs(in PlayerCharacterInputs inputs)
    {
        var move = new Vector3(inputs.MoveAxisRight, 0, inputs.MoveAxisForward);
        inptMaxRangeVector = move.LengthSquared() > 1 ? Vector3.Normalize(move) : move;

        // A camera that looks straight down has no forward on the ground, so its up serves.
        var ahead = OnGround(Vector3.Transform(Vector3.UnitZ, inputs.CameraRotation));
        if (ahead == Vector3.Zero) ahead = OnGround(Vector3.Transform(Vector3.UnitY, inputs.CameraRotation));
        _moveInputVector = Vector3.Transform(inptMaxRangeVector, Maths.LookRotation(ahead, Motor.CharacterUp));
        _lookInputVector = OrientationMethod == Orientation.TowardsCamera ? ahead : Facing.Unit(_moveInputVector);
    }

    Vector3 OnGround(Vector3 direction) => Facing.Unit(direction - Vector3.Dot(direction, Motor.CharacterUp) * Motor.CharacterUp);

    protected override void Step()
    {
        Motor.Move(_moveInputVector, (float)Clock.Delta);
        Motor.TurnTowards(_lookInputVector, 1 - MathF.Exp(-TurnSpeed * (float)Clock.Delta));
    }
}
