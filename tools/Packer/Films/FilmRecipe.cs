namespace Packer.Films;

/// <summary>
/// The content of NAME.film.json. Paths are relative to the recipe; keep those files outside "packages", or they are published too.
/// </summary>
sealed record FilmRecipe
{
    /// <summary>Where the middle of a picture lies, in pixels from the film's upper left corner, and how large and opaque it is.</summary>
    public sealed record State(float X, float Y, float Scale = 1, float Alpha = 1);

    /// <summary>
    /// A picture that changes evenly from one state to another between two times, in seconds. Without To it stands still.
    /// </summary>
    /// <param name="Picture">An SVG, PNG, JPEG or WebP file.</param>
    /// <param name="End">The film's end if there is none.</param>
    public sealed record Layer(string Picture, State From, State? To = null, double Start = 0, double? End = null);

    /// <summary>In pixels, like the height. Both must be even.</summary>
    public required int Width { get; init; }
    public required int Height { get; init; }

    public required double Seconds { get; init; }

    /// <summary>A sound recipe or a sound file; a film without one is silent.</summary>
    public string? Sound { get; init; }

    /// <summary>From back to front.</summary>
    public required Layer[] Layers { get; init; }
}
