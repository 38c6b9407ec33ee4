using System.Numerics;

namespace Client.UI.Framework.Motions;

/// <summary>Tweens the local Euler angles, in degrees and each by itself.</summary>
sealed class ZVTweenRotation : ZVTweener
{
    protected override void Setter(Vector3 value) => Transform.LocalEuler = value;
}
