using Engine.UI.Meshes;

namespace Client.UI.Widgets;

/// <summary>A graphic that draws nothing, so that pointers can hit an object without a picture.</summary>
sealed class ZVUIEmptyButton : Graphic
{
    protected override void OnPopulateMesh(MeshBuilder mesh) { }
}
