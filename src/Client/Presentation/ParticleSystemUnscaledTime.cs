using Engine.Objects;

namespace Client.Presentation;

/// <summary>Drives the particles and animators below it in unscaled time. Loads switch it off on low devices.</summary>
sealed class ParticleSystemUnscaledTime : Behaviour;
