using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Small;

/// <summary>Lets touches pass through the transparent pixels of the image on this object.</summary>
sealed class IrregularButton : Behaviour
{
    protected override bool WakesHidden => true;

    protected override void Awake() => Get<Image>()?.AlphaHitThreshold = 0.1f;
}
