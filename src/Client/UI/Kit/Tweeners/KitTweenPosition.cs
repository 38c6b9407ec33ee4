using System.Numerics;
using Engine.Objects;

namespace Client.UI.Kit.Tweeners;

/// <summary>The older kit's tweener of the local position.</summary>
sealed class KitTweenPosition : KitTweener
{
    [Setting] public Vector3 From { get; set; }
    [Setting] public Vector3 To { get; set; }

    protected override void Apply(float share) => Transform.LocalPosition = Vector3.Lerp(From, To, share);
}
