using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Holds the mesh that the object's MeshRenderer draws.</summary>
public sealed class MeshFilter : Component
{
    Mesh? _own;

    [Setting] public Mesh? Mesh { get; set; }

    /// <summary>
    /// A mesh that only this object shows. The first access replaces Mesh with a copy, which is destroyed with the component.
    /// </summary>
    public Mesh OwnMesh
    {
        get
        {
            if (_own.IsAlive() && ReferenceEquals(_own, Mesh)) return _own;
            _own?.DestroyNow();
            _own = Mesh.OrNull()?.Copy() ?? new Mesh { Name = Name };
            Mesh = _own;
            return _own;
        }
    }

    protected override void OnDestroy() => _own?.DestroyNow();
}
