namespace Engine.UI.Meshes;

/// <summary>
/// Changes the mesh of the graphic on the same object each time it is built, after those that stand before it in the
/// list of components.
/// </summary>
public interface IMeshModifier
{
    void ModifyMesh(MeshBuilder mesh);
}
