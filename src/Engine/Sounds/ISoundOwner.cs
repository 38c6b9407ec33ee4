namespace Engine.Sounds;

/// <summary>A component that plays sounds.</summary>
interface ISoundOwner
{
    /// <summary>
    /// From 0 to 1, with muting and distance taken into account. Asked once a frame, also just after the owner's destruction.
    /// </summary>
    float HeardVolume { get; }
}
