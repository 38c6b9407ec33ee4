namespace Engine.UI.Meshes;

/// <summary>Changes the mesh of the graphic on the same object whenever that is rebuilt. Modifiers run in the order of the components.</summary>
public interface IMeshModifier
{
    void ModifyMesh(MeshBuilder mesh);
}
