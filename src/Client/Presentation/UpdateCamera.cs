using Engine.Objects;

namespace Client.Presentation;

/// <summary>Sits disabled on the UI camera. It does nothing yet.</summary>
sealed class UpdateCamera : Behaviour;
