using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>A widget of the older kit that has a size but draws nothing.</summary>
sealed class KitWidget : Graphic, IKitWidget
{
    public KitWidget() => RaycastTarget = false;

    [Setting] public int Depth { get; set; }

    protected override void OnPopulateMesh(MeshBuilder mesh) { }
}
