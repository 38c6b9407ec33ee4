using Engine;
using Packer.Making;
using Packer.Pictures;
using ZorvGame;

namespace Packer.Fight;

/// <summary>
/// Draws a battle's mini-map from its walk grid. NAME.minimap.json has "Grid", the path of that file from its own folder, "Size" in pixels,
/// and the colours "Free", "Edge" and "Blocked".
/// </summary>
static class MiniMapMaker
{
    public const string Ending = ".minimap.json";

    /// <summary>The cells over which the grid's steps are smoothed, to each side.</summary>
    const float Blur = 2;

    sealed record Source(string Grid, int Size, string Free, string Edge, string Blocked);

    public static void Make(Job job)
    {
        var recipe = RecipeFile.Read<Source>(job.Source);
        var (size, gridFile, grid) = (recipe.Size, job.Uses(recipe.Grid), new CStaticBlock());
        RecipeFile.CheckRange("Size", size, 1, 2048);
        grid.Load(new JGameStream(SourceErrors.Naming(gridFile, () => CStaticBlock.FromText(File.ReadAllText(gridFile)))));
        var (free, edge, blocked) = (ColorOf(recipe.Free), ColorOf(recipe.Edge), ColorOf(recipe.Blocked));

        var picture = new Pixels(size, size);
        var cellsPerPixel = (float)grid.mWidth / size;
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var share = BlockedShare(grid, (x + 0.5f) * cellsPerPixel, (size - y - 0.5f) * cellsPerPixel);
                picture[x, y] = Color.Lerp(Color.Lerp(free, edge, Math.Clamp(share * 4, 0, 1)), blocked,
                    Math.Clamp(share * 4 - 2.5f, 0, 1));
            }
        job.Write(job.Stem + ".png", picture.ToPng());
    }

    /// <summary>How much of the surroundings of a point is blocked; near cells count more.</summary>
    static float BlockedShare(CStaticBlock grid, float x, float y)
    {
        var (blocked, all) = (0f, 0f);
        for (var row = (int)(y - Blur); row <= y + Blur; row++)
            for (var column = (int)(x - Blur); column <= x + Blur; column++)
            {
                var weight = Math.Max(Blur - Math.Abs(column + 0.5f - x), 0) * Math.Max(Blur - Math.Abs(row + 0.5f - y), 0);
                all += weight;
                if (grid.Isblock(Math.Clamp(column, 0, grid.mWidth - 1), Math.Clamp(row, 0, grid.mHeight - 1))) blocked += weight;
            }
        return blocked / all;
    }

    static Color ColorOf(string text) =>
        Color.TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" must be a colour, such as #7fb069");
}
