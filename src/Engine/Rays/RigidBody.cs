using Engine.Objects;

namespace Engine.Rays;

/// <summary>Only keeps its settings: nothing here falls or collides.</summary>
public sealed class RigidBody : Component
{
    [Setting] public bool IsKinematic { get; set; }
    [Setting] public bool UsesGravity { get; set; } = true;
}
