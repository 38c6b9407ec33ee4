using Engine.UI.Meshes;

namespace Engine.UI.Controls;

/// <summary>Lies over a field's label and shows its caret, or what is selected.</summary>
sealed class CaretGraphic : Graphic
{
    /// <summary>Null in a copy, whose field makes a caret of its own.</summary>
    public InputField? Field { get; set; }

    protected override void OnPopulateMesh(MeshBuilder mesh) => Field?.DrawCaretAndHighlight(mesh);
}
