using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Marks a camera as steered by a camera rig. Scripts add and remove it, but the client has no rig, so it does nothing.</summary>
public sealed class CameraBrain : Behaviour;
