namespace Engine.UI.Meshes;

/// <summary>A mesh modifier that works only while it is on.</summary>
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
