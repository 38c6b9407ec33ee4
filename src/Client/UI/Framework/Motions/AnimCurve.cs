using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>Holds a curve in a template, for other components to read.</summary>
sealed class AnimCurve : Behaviour
{
    [Setting] public AnimationCurve? curve;
}
