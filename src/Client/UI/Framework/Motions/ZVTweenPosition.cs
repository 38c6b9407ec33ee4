/*
 * Supplies the setter through which ZVTweener writes its values to the transform.
 */
using System.Numerics;

namespace Client.UI.Framework.Motions;

/// <summary>Tweens the local position.</summary>
sealed class ZVTweenPosition : ZVTweener
{
    protected override void Setter(Vector3 value) => Transform.LocalPosition = value;
}
