using Engine.Objects;

namespace Client.Presentation;

/// <summary>Drives its object's particles in unscaled time. Loads switch it off on low devices.</summary>
sealed class ParticleIgnoreTimeScale : Behaviour;
