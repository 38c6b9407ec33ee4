using Packer.Making;

namespace Packer.Models;

/// <summary>A figure of boxes, one around each bone, and how the bones move. In the engine's space: the figure looks along z, its left is at -x.</summary>
sealed record FigureRecipe
{
    /// <summary>
    /// A bone. At is its joint's offset from the parent joint. Box is the minimum and maximum corner relative to the joint: [x, y, z, x, y, z].
    /// </summary>
    public sealed record Bone(string Name, float[] At, float[] Box, string Color = "white", string? Parent = null);

    /// <summary>An animation. Each bone has keys [time, x, y, z]: Euler angles in Turns, joint positions in Moves.</summary>
    public sealed record Clip(string Name, Dictionary<string, float[][]>? Turns = null, Dictionary<string, float[][]>? Moves = null);

    public required Bone[] Bones { get; init; }
    public required Clip[] Clips { get; init; }

    public static FigureRecipe Read(string file) => RecipeFile.Read<FigureRecipe>(file);
}
