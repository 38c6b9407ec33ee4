namespace Packer.Models;

/// <summary>
/// A model as people write it; content/models/README.md explains every member. Lengths are in world units and angles in degrees.
/// A model stands on y = 0 and looks along z, so its left is at -x.
/// </summary>
sealed record Recipe
{
    public const string Ending = ".recipe.json";

    /// <summary>A recipe whose bones, clips, colours and shapes this one adds to, or replaces by name.</summary>
    public string? Extends { get; init; }

    /// <summary>Scales the whole model. A figure's first bone carries the scale, so that clips fit figures of every size.</summary>
    public float[]? Size { get; init; }

    /// <summary>
    /// Width and depth of the soft dark patch on the ground. With a third number it is a rectangle that fades over
    /// that distance. An empty list means none.
    /// </summary>
    public float[]? Patch { get; init; }

    /// <summary>Further colour names, each standing for a colour of the palette. A recipe that uses this one can replace them.</summary>
    public Dictionary<string, string> Colors { get; init; } = [];

    public Bone[] Bones { get; init; } = [];
    public Clip[] Clips { get; init; } = [];
    public Shape[] Shapes { get; init; } = [];

    /// <summary>The only clips that the model keeps, since each takes space; null for all.</summary>
    public string[]? KeptClips { get; init; }

    /// <summary>Leaves out the undersides, which are many in a wood, for a scene whose camera always looks down.</summary>
    internal bool IsSeenFromAbove { get; init; }

    /// <summary>The file that it was read from.</summary>
    internal string File { get; init; } = "";

    /// <summary>The recipe that Extends names.</summary>
    internal Recipe? Base { get; init; }

    /// <summary>The recipes that it builds on, most basic first, and then itself.</summary>
    internal IEnumerable<Recipe> Chain => (Base?.Chain ?? []).Append(this);
}
