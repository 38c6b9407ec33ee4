using Engine.Objects;

namespace Engine.Drawing;

/// Holds the mesh that the object's MeshRenderer draws.
public sealed class MeshFilter : Component
{
    [Setting] public Mesh? Mesh { get; set; }
}
