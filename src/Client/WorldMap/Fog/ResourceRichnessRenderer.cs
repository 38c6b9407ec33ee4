using System.Numerics;
using Client.WorldMap.Cells;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Fog;

/// <summary>
/// Builds a flat mesh of squares whose colours tell how rich the land is. The material's texture holds a swatch for each of the six values.
/// </summary>
sealed class ResourceRichnessRenderer : Component
{
    /// <summary>The squares on each side.</summary>
    const int BlockSize = 40;

    /// <summary>A square's side in map cells, and the cells for each unit.</summary>
    const int BlockBase = 30, World2LocalRatio = ZVMapUtil.CellsPerUnit;

    const string ResRichnessJsonPath = "res_richness_";
    const float SwatchSize = 0.05f;

    /// <summary>The lower left corners of the swatches for the values 1 to 6.</summary>
    static readonly Vector2[] s_swatches = [new(0.1f, 0.85f), new(0.35f, 0.85f), new(0.6f, 0.85f), new(0.85f, 0.85f), new(0.1f, 0.6f),
        new(0.35f, 0.6f)];

    readonly MeshLists _lists = new();

    /// <summary>Does nothing; scripts call it before Draw.</summary>
    public void Init() { }

    /// <summary>A square with an unknown value is left out. A missing or broken file is an error, and the old mesh stays.</summary>
    public void Draw(int map_id)
    {
        var name = ResRichnessJsonPath + map_id;
        if (MapFile.Read(name)?["richness"] is not { IsArray: true, AsArray: { Count: >= BlockSize } columns }
            || columns.Take(BlockSize).Any(column => !column.IsArray() || column.Count < BlockSize))
        {
            Log.Error("map", $"The map file '{name}.txt' needs a member \"richness\" with {BlockSize} lists of {BlockSize} numbers");
            return;
        }

        _lists.Clear();
        for (var row = 0; row < BlockSize; row++)
            for (var column = 0; column < BlockSize; column++) AddSquare(row, column, columns[column].AsArray()[row].AsInt());
        _lists.CopyTo(Require<MeshFilter>().OwnMesh);
    }

    void AddSquare(int row, int column, int value)
    {
        if (value < 1 || value > s_swatches.Length) return;
        const float Side = (float)BlockBase / World2LocalRatio;
        var x = column * Side;
        var z = row * Side;
        var uv = s_swatches[value - 1];
        _lists.AddQuad(
            [new(x, 0, z), new(x, 0, z + Side), new(x + Side, 0, z + Side), new(x + Side, 0, z)],
            [uv, uv + new Vector2(0, SwatchSize), uv + new Vector2(SwatchSize), uv + new Vector2(SwatchSize, 0)]);
    }
}
