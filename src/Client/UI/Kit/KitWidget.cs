using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>A widget of the older kit that has a size but draws nothing.</summary>
sealed class KitWidget : Graphic, IKitWidget
{
    public KitWidget() => RaycastTarget = false;

    [Setting] public int Depth { get => DrawDepth; set => DrawDepth = value; }

    protected override void OnPopulateMesh(MeshBuilder mesh) { }
}
