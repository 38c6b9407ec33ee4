using Engine.Objects;

namespace Client.Presentation;

/// <summary>Tells all shaders the time, each frame. Loads switch it off on low devices.</summary>
sealed class ShaderSetGlobalVector : Behaviour;
