using System.Numerics;

namespace Client.Tools.Editors.CityLayers;

/// <summary>The city editor's square grid. Its x runs along the ground's x, and its y along the ground's z.</summary>
sealed class GridCoordinate(float length)
{
    public static int GetGridIdByCoords(Coord grid_position) => CellIds.Squares.Encode(grid_position);

    public static Coord GetCoordsByGridId(int grid_id) => CellIds.Squares.Decode(grid_id);

    public Vector3 GetPosition(Coord grid_position) => length * new Vector3(grid_position.x, 0, grid_position.y);

    public Vector3 GetPosition(int grid_id) => GetPosition(GetCoordsByGridId(grid_id));

    /// <summary>A point halfway between two cells goes to the even one.</summary>
    public Coord FromPosition(Vector3 position) => new((int)MathF.Round(position.X / length), (int)MathF.Round(position.Z / length));
}
