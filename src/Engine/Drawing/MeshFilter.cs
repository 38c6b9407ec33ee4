using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Holds the mesh that the object's MeshRenderer draws.</summary>
public sealed class MeshFilter : Component
{
    [Setting] public Mesh? Mesh { get; set; }
}
