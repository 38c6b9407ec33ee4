using System.Numerics;
using Packer.Making;
using static Client.WorldMap.Cells.ZVMapUtil;

namespace Packer.Maps;

/// <summary>The content of ID.world.json. Points are [x, y] in cells.</summary>
sealed record MapRecipe
{
    /// <param name="Width">In cells.</param>
    public sealed record River(float Width, float[][] Course);

    public required int Seed { get; init; }
    public required River[] Rivers { get; init; }

    /// <summary>The centres. A province's id is its position here, counted from 1.</summary>
    public required float[][] Provinces { get; init; }

    /// <summary>Town 1 and camp 1. All others are placed at random.</summary>
    public required float[] Home { get; init; }
    public required float[] FirstCamp { get; init; }
    public required int Towns { get; init; }
    public required int Camps { get; init; }

    public static MapRecipe Read(string file)
    {
        var recipe = RecipeFile.Read<MapRecipe>(file);
        RecipeFile.CheckRange("towns", recipe.Towns, 1, 200);
        RecipeFile.CheckRange("camps", recipe.Camps, 1, 200);
        RecipeFile.CheckRange("the number of provinces", recipe.Provinces.Length, 1, 200);
        foreach (var river in recipe.Rivers) RecipeFile.CheckRange("a river's width", river.Width, 0.1, 100);
        if (Site(recipe.Home) == Site(recipe.FirstCamp)) throw new FormatException("home and firstCamp must differ");
        return recipe;
    }

    public static Vector2 Point(float[] numbers) =>
        numbers is [var x, var y] ? new Vector2(x, y) : throw new FormatException($"[{string.Join(", ", numbers)}] is no point [x, y]");

    /// <summary>A point that must lie on the map.</summary>
    public static Vector2 Site(float[] numbers) => Point(numbers) is { X: >= 0 and < WorldMapSizeX, Y: >= 0 and < WorldMapSizeY } point
        ? point
        : throw new FormatException($"[{string.Join(", ", numbers)}] lies outside the map of {WorldMapSizeX} by {WorldMapSizeY} cells");
}
