using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>The older kit's sprite.</summary>
sealed class KitSprite : Image, IKitWidget
{
    public KitSprite() => RaycastTarget = false;

    [Setting] public int Depth { get => DrawDepth; set => DrawDepth = value; }
}
