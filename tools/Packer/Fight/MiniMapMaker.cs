using System.Numerics;
using Engine;
using Engine.Models;
using Packer.Making;
using Packer.Models;
using ZorvGame;

namespace Packer.Fight;

/// <summary>
/// Draws a battle's mini-map: its field's models from straight above, darker where nobody can walk. NAME.minimap.json has "Grid", the path
/// of the walk grid, "Scene", that of the models' folder, both from its own folder, "Models", their names, and "Size" in pixels.
/// </summary>
static class MiniMapMaker
{
    public const string Ending = ".minimap.json";

    /// <summary>The cells over which the grid's steps are smoothed, to each side.</summary>
    const float Blur = 2;

    /// <summary>How much darker a blocked place is.</summary>
    const float Shade = 0.38f;

    /// <summary>Ground keeps its colour, and what stands on it is lit from the upper left.</summary>
    static readonly Vector3 s_sun = new(-0.4f, 0.5f, 0.4f);

    sealed record Source(string Grid, string Scene, string[] Models, int Size);

    public static void Make(Job job)
    {
        var recipe = RecipeFile.Read<Source>(job.Source);
        var size = recipe.Size;
        var gridFile = job.Uses(recipe.Grid);
        var grid = new CStaticBlock();
        RecipeFile.CheckRange("Size", size, 1, 2048);
        grid.Load(new JGameStream(SourceErrors.Naming(gridFile, () => CStaticBlock.FromText(File.ReadAllText(gridFile)))));

        var library = new RecipeLibrary(job.Source, file => job.Uses(file));
        var canvas = new ModelCanvas(size, size);
        var scale = canvas.Width * CMap.UnitsPerWorldUnit / grid.mWidth;
        var scene = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(job.Source)!, recipe.Scene, "map"));
        foreach (var model in recipe.Models) Draw(new ModelBuilder(library.Find(model, scene), library), canvas, scale);

        var picture = canvas.Shrink(back: null);
        var cellsPerPixel = (float)grid.mWidth / size;
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var share = BlockedShare(grid, (x + 0.5f) * cellsPerPixel, (size - y - 0.5f) * cellsPerPixel);
                picture[x, y] = Color.Lerp(picture[x, y], Color.Black, share * Shade).WithAlpha(1);
            }
        job.Write(job.Stem + ".png", picture.ToPng());
    }

    static void Draw(ModelBuilder model, ModelCanvas canvas, float scale)
    {
        foreach (var face in model.Parts.Where(part => part.Key != ModelExtras.PatchShader).SelectMany(part => part))
        {
            var corners = Array.ConvertAll(face.Corners, Project);
            for (var i = 2; i < corners.Length; i++) canvas.Fill(corners[0], corners[i - 1], corners[i]);
        }

        CanvasPoint Project(Corner corner)
        {
            var at = corner.Position;
            Color color = corner.Color;
            var light = 0.5f + Vector3.Dot(Vector3.Normalize(corner.Normal), s_sun);
            return new(at.X * scale, canvas.Height - at.Z * scale, at.Y, new Vector3(color.R, color.G, color.B) * light);
        }
    }

    /// <summary>How much of the surroundings of a point is blocked; near cells count more.</summary>
    static float BlockedShare(CStaticBlock grid, float x, float y)
    {
        var blocked = 0f;
        var all = 0f;
        for (var row = (int)(y - Blur); row <= y + Blur; row++)
            for (var column = (int)(x - Blur); column <= x + Blur; column++)
            {
                var weight = Math.Max(Blur - Math.Abs(column + 0.5f - x), 0) * Math.Max(Blur - Math.Abs(row + 0.5f - y), 0);
                all += weight;
                if (grid.Isblock(Math.Clamp(column, 0, grid.mWidth - 1), Math.Clamp(row, 0, grid.mHeight - 1))) blocked += weight;
            }
        return blocked / all;
    }
}
