namespace Engine.UI.Meshes;

/// <summary>
/// Changes the mesh of the graphic on the same object whenever that is rebuilt. Modifiers run in the order of the components.
/// </summary>
public interface IMeshModifier
{
    /// <summary>Puts this modifier before those that don't ask for it, wherever it stands among the components.</summary>
    bool RunsFirst => false;

    void ModifyMesh(MeshBuilder mesh);
}
