using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Stores where an object lies in the baked light. The client itself doesn't apply it.</summary>
sealed class LightData : Behaviour
{
    [Setting] public LightmapInfo info = new();
}
