using Engine.UI.Meshes;

namespace Engine.UI.Controls;

/// Lies over a field's label and shows its caret, or what is selected.
sealed class CaretGraphic : Graphic
{
    /// Null in a copy, whose field makes a caret of its own.
    public InputField? Field { get; set; }

    protected override void OnPopulateMesh(MeshBuilder mesh) => Field?.DrawCaretAndHighlight(mesh);
}
