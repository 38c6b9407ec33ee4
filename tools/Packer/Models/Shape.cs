using static Packer.Making.RecipeFile;

namespace Packer.Models;

/// <summary>
/// One entry of a recipe: a solid, a flat outline, another recipe or a group. Sizes are [width, height, depth];
/// [a, b] stands for [a, b, a], and [a] for all three. A ball lies around its place; all other solids stand on it.
/// </summary>
sealed record Shape
{
    // ---- what it is: exactly one of these

    public float[]? Box { get; init; }
    public float[]? Cylinder { get; init; }
    public float[]? Cone { get; init; }
    public float[]? Ball { get; init; }

    /// <summary>A prism whose ridge runs along x. A taper shortens the ridge.</summary>
    public float[]? Roof { get; init; }

    /// <summary>An outline of [radius, height] points from bottom to top, turned about the y axis.</summary>
    public float[][]? Turned { get; init; }

    /// <summary>A polygon of [x, z] points that faces upwards; with Width, the centre line of a path.</summary>
    public float[][]? Flat { get; init; }

    /// <summary>An ellipse [width, depth] that faces upwards. With 4 sides it is a rectangle.</summary>
    public float[]? Disc { get; init; }

    /// <summary>The name of another recipe.</summary>
    public string? Use { get; init; }

    public Shape[]? Shapes { get; init; }

    // ---- its form

    public float Bevel { get; init; }

    /// <summary>The size of the top as a share of the bottom: [both] or [x, z].</summary>
    public float[]? Taper { get; init; }

    /// <summary>A ball's bands from pole to pole.</summary>
    public int Rings { get; init; } = 4;

    /// <summary>The part of a round shape that exists, [from, to]; 0 is the front, 90 the right.</summary>
    public float[]? Arc { get; init; }

    /// <summary>A sheet has no caps, and is seen from inside too.</summary>
    public bool Sheet { get; init; }

    /// <summary>Whether light runs smoothly over the faces. By default it does on round shapes that aren't rough.</summary>
    public bool? Smooth { get; init; }

    /// <summary>Moves each corner at random by up to this distance.</summary>
    public float Rough { get; init; }

    /// <summary>Sides that can't be seen and are left out: "top", "bottom", "left", "right", "front", "back".</summary>
    public string[] Omit { get; init; } = [];

    /// <summary>How many times a flat outline's corners are cut off.</summary>
    public int Round { get; init; }

    public float Width { get; init; }

    /// <summary>A band inside a flat outline, over which the colour runs into EdgeColor. Water shows its rim there.</summary>
    public float Edge { get; init; }

    public string? EdgeColor { get; init; }

    /// <summary>Colours that take turns from the bottom band upwards.</summary>
    public string[]? Bands { get; init; }

    /// <summary>Colours that take turns round the shape.</summary>
    public string[]? Stripes { get; init; }

    // ---- where it is, applied in this order

    public float[]? Size { get; init; }
    public float[]? Turn { get; init; }

    /// <summary>Makes a solid a rod from At to this point. Its size is then [thickness] or [width, depth].</summary>
    public float[]? To { get; init; }

    public float[] At { get; init; } = [0, 0, 0];
    public Repetition? Repeat { get; init; }
    public Scattering? Scatter { get; init; }

    /// <summary>Adds a copy mirrored in x, on the twins of its bones.</summary>
    public bool Mirror { get; init; }

    // ---- what groups and used recipes hand down to their shapes

    public string? Color { get; init; }
    public Dictionary<string, string> Colors { get; init; } = [];
    public string? Bone { get; init; }

    /// <summary>The corners of a round shape; 8 by default.</summary>
    public int? Sides { get; init; }

    /// <summary>How far the wind moves it, for each unit of height.</summary>
    public float? Sway { get; init; }

    /// <summary>A glowing shape keeps its colour in shade and at night.</summary>
    public bool? Glow { get; init; }

    /// <summary>Another shader than the lit one, such as "Models/Water". It adds a material to the model.</summary>
    public string? Shader { get; init; }

    /// <summary>Throws a FormatException for a count that makes no sense, or would keep the packer busy for minutes.</summary>
    internal void CheckCounts()
    {
        CheckRange("sides", Sides ?? 1, 1, 256);
        CheckRange("rings", Rings, 2, 128);
        CheckRange("round", Round, 0, 5);
        CheckRange("the count of 'repeat'", Repeat?.Count ?? 1, 1, 1000);
        CheckRange("the count of 'scatter'", Scatter?.Count ?? 1, 1, 1000);
    }
}
