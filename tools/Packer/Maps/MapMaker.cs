using System.Numerics;
using System.Text.Json;
using Packer.Making;
using static Client.WorldMap.Cells.ZVMapUtil;
using static Client.WorldMap.Fog.WorldMapFogState;

namespace Packer.Maps;

/// <summary>Makes the data files of a world map from its recipe, ID.world.json.</summary>
static class MapMaker
{
    public const string Ending = ".world.json";

    /// <summary>Map cells for each fog cell, and for each square of the richness.</summary>
    const int FogCell = WorldMapSizeX / WidthCellNum, Square = 30;

    const int Squares = 40;

    /// <summary>The radius of a province's inner area, in map cells.</summary>
    const float InnerArea = 27;

    /// <summary>How far from the middle of a square a camp still counts for it, in map cells.</summary>
    const float Neighbourhood = 90;

    public static void Make(Job job)
    {
        var land = new Land(job.Source);
        var kinds = new byte[WorldMapSizeX * WorldMapSizeY];
        for (var i = 0; i < kinds.Length; i++)
            kinds[i] = (byte)land.KindAt(new Vector2(i % WorldMapSizeX + 0.5f, i / WorldMapSizeX + 0.5f));
        job.Write($"mid_data_{job.Stem}.bytes", kinds);

        var provinces = Enumerable.Range(0, WidthCellNum * HeightCellNum)
            .GroupBy(cell => land.ProvinceAt(CentreOf(cell)))
            .OrderBy(cells => cells.Key)
            .ToList();
        Write("fog_info", provinces.ToDictionary(cells => cells.Key, cells => cells.ToArray()));
        Write("center_area_coords", provinces.ToDictionary(
            cells => cells.Key,
            cells => cells.Where(cell => Vector2.Distance(CentreOf(cell), land.Provinces[cells.Key - 1]) < InnerArea).ToArray()));
        var columns = Enumerable.Range(0, Squares)
            .Select(column => Enumerable.Range(0, Squares).Select(row => Richness(land, column, row)));
        Write("res_richness", new { richness = columns });
        Write("village_pos_data", Numbered(land.Towns));
        Write("explore_camp_pos_data", Numbered(land.Camps));
        Write("province_center", Numbered(land.Provinces));

        void Write<T>(string name, T data) => job.Write($"{name}_{job.Stem}.txt", JsonSerializer.SerializeToUtf8Bytes(data));
    }

    static Vector2 CentreOf(int fogCell) => new Vector2(fogCell % WidthCellNum + 0.5f, fogCell / WidthCellNum + 0.5f) * FogCell;

    static object Numbered(List<Vector2> points) => points.Select((point, i) => new { id = i + 1, x = (int)point.X, y = (int)point.Y });

    /// <summary>
    /// A square is rich in camps: 1 stands for none in the neighbourhood, and 6 for five or more. The squares in the sea and beyond the map
    /// have 0.
    /// </summary>
    static int Richness(Land land, int column, int row)
    {
        var centre = new Vector2(column + 0.5f, row + 0.5f) * Square;
        if (centre.X > WorldMapSizeX || centre.Y > WorldMapSizeY || land.Water[centre] < -8) return 0;
        return Math.Min(1 + land.Camps.Count(camp => Vector2.Distance(camp, centre) < Neighbourhood), 6);
    }
}
