using Engine.Objects;

namespace Engine.Rays;

/// Only keeps its settings: nothing here falls or collides.
public sealed class RigidBody : Component
{
    [Setting] public bool IsKinematic { get; set; }
    [Setting] public bool UsesGravity { get; set; } = true;
}
