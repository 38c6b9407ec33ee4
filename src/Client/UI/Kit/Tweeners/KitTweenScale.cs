using System.Numerics;
using Engine.Objects;

namespace Client.UI.Kit.Tweeners;

/// <summary>The older kit's tweener of the local scale.</summary>
sealed class KitTweenScale : KitTweener
{
    [Setting] public Vector3 From { get; set; } = Vector3.One;
    [Setting] public Vector3 To { get; set; } = Vector3.One;

    protected override void Apply(float share) => Transform.LocalScale = Vector3.Lerp(From, To, share);
}
