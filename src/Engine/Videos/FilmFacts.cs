using Engine.Sounds;

namespace Engine.Videos;

/// <summary>
/// What is known of a film once it is prepared. Width and height are those of the decoded pictures; a silent film has no sound.
/// </summary>
sealed record FilmFacts(int Width, int Height, double FrameRate, int FrameCount, SoundData? Sound)
{
    /// <summary>In seconds.</summary>
    public double Length => FrameCount / FrameRate;
}
