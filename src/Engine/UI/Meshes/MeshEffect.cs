namespace Engine.UI.Meshes;

/// <summary>A mesh modifier that applies only while it is enabled.</summary>
public abstract class MeshEffect : UIPart, IMeshModifier
{
    Graphic? _graphic;

    protected Graphic? Graphic => _graphic ??= Get<Graphic>();

    void IMeshModifier.ModifyMesh(MeshBuilder mesh)
    {
        if (IsOn) ModifyMesh(mesh);
    }

    public abstract void ModifyMesh(MeshBuilder mesh);

    protected override void OnEnable() => Graphic?.SetVerticesDirty();

    protected override void OnDisable() => Graphic?.SetVerticesDirty();
}
