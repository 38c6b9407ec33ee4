using System.Numerics;
using Engine;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Moves and turns a figure of the character test scene. The ground is flat, and nothing is in the way.</summary>
sealed class CharacterMotor : Component
{
    /// <summary>World units a second, at full input.</summary>
    [Setting] public float MaxSpeed = 5;

    public Vector3 CharacterUp => Transform.Up;

    public void Move(Vector3 input, float seconds) => Transform.Position += input * (MaxSpeed * seconds);

    /// <summary>Turns by a fraction of the angle that is left. The zero vector is ignored.</summary>
    public void TurnTowards(Vector3 look, float fraction)
    {
        if (Facing.IsDirection(look))
            Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Maths.LookRotation(look, CharacterUp), fraction);
    }
}
