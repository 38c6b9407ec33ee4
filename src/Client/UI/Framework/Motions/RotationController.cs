using System.Numerics;
using Engine;
using Engine.Frames;
using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>Spins its object about its own axes.</summary>
sealed class RotationController : Behaviour
{
    // In degrees per second.
    [Setting] public float speedX = 20, speedY = 30, speedZ = 40;

    protected override void Step() =>
        Transform.LocalRotation =
            Quaternion.Normalize(Transform.LocalRotation * Maths.FromEuler(new Vector3(speedX, speedY, speedZ) * (float)Clock.Delta));
}
