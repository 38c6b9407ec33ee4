using Engine.UI.Meshes;

namespace Engine.UI.Controls;

/// Lies over a field's label and shows its caret, or what is selected.
sealed class CaretGraphic : Graphic
{
    public InputField Field { get; set; } = null!;

    protected override void OnPopulateMesh(MeshBuilder mesh) => Field.DrawCaretAndHighlight(mesh);
}
