using Engine.UI.Meshes;

namespace Engine.UI.Controls;

/// <summary>Draws an input field's caret or selection on top of its label.</summary>
sealed class CaretGraphic : Graphic
{
    /// <summary>Null in a copied caret; the copied field creates its own.</summary>
    public InputField? Field { get; set; }

    protected override void OnPopulateMesh(MeshBuilder mesh) => Field?.DrawCaretAndHighlight(mesh);
}
