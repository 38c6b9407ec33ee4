namespace Packer.Films;

/// <summary>
/// The content of NAME.film.json. Paths are relative to the recipe; keep those files outside "packages", or they are published too.
/// Places are in pixels from the film's upper left corner, and times in seconds from the shot's beginning.
/// </summary>
sealed record FilmRecipe
{
    /// <summary>Where the middle of a picture lies, how large and opaque it is, and by how many degrees it is turned clockwise.</summary>
    public sealed record State(float X, float Y, float Scale = 1, float Alpha = 1, float Turn = 0);

    /// <summary>An endless swing around a picture's state, such as that of a boat or an oar.</summary>
    /// <param name="Seconds">The length of one swing to and fro.</param>
    /// <param name="Phase">The share of a swing at which it begins, so that not all boats bob together.</param>
    public sealed record Swing(double Seconds, float X = 0, float Y = 0, float Turn = 0, double Phase = 0);

    /// <summary>
    /// A picture that changes evenly from one state to another between two times. Without To it stands still.
    /// </summary>
    /// <param name="Picture">An SVG, PNG, JPEG or WebP file.</param>
    /// <param name="End">The shot's end if there is none.</param>
    /// <param name="Depth">How much of the camera's movement it follows: 0 for the far sky, 1 for where the story
    /// happens, more for the foreground.</param>
    public sealed record Layer(string Picture, State From, State? To = null, double Start = 0, double? End = null, float Depth = 1,
        Swing? Swing = null);

    /// <summary>What is seen until the next cut.</summary>
    /// <param name="Layers">From back to front.</param>
    /// <param name="From">The point in the picture's middle and its magnification. The film's own middle if there is none.</param>
    /// <param name="To">Where the camera arrives at the shot's end.</param>
    public sealed record Shot(double Seconds, Layer[] Layers, State? From = null, State? To = null);

    /// <summary>In pixels, like the height. Both must be even.</summary>
    public required int Width { get; init; }
    public required int Height { get; init; }

    /// <summary>A sound recipe or a sound file; a film without one is silent.</summary>
    public string? Sound { get; init; }

    public required Shot[] Shots { get; init; }

    public double Seconds => Shots.Sum(shot => shot.Seconds);
}
