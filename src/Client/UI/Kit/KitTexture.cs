using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>The older kit's widget that shows a whole texture.</summary>
sealed class KitTexture : RawImage, IKitWidget
{
    public KitTexture() => RaycastTarget = false;

    [Setting] public int Depth { get => DrawDepth; set => DrawDepth = value; }
}
