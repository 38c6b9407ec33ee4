using Engine.Objects;

namespace Engine.Rays;

/// <summary>Only stores its settings: the engine has no physics simulation.</summary>
public sealed class RigidBody : Component
{
    [Setting] public bool IsKinematic { get; set; }
    [Setting] public bool UsesGravity { get; set; } = true;
}
