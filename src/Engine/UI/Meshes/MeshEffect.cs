namespace Engine.UI.Meshes;

/// <summary>A mesh modifier that applies only while it is enabled.</summary>
public abstract class MeshEffect : UIPart, IMeshModifier
{
    Graphic? _graphic;

    protected Graphic? Graphic => _graphic ??= Get<Graphic>();

    public virtual bool RunsFirst => false;

    void IMeshModifier.ModifyMesh(MeshBuilder mesh)
    {
        if (IsOn) ModifyMesh(mesh);
    }

    public abstract void ModifyMesh(MeshBuilder mesh);

    /// <summary>For setters of properties that change the mesh.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsOn) Graphic?.SetVerticesDirty();
    }

    protected override void OnEnable() => Graphic?.SetVerticesDirty();

    protected override void OnDisable() => Graphic?.SetVerticesDirty();
}
