using Client.App;
using Client.City.Paths;

namespace SpatialEngine;

/// <summary>A spatial finder that weights its estimate by Const.AStarPathWeightValue and counts in floats.</summary>
sealed class SpatialAStar<TPathNode, TUserContext>(TPathNode[,] inGrid) : SpatialSearch<TPathNode, TUserContext>(inGrid)
    where TPathNode : IPathNode<TUserContext>
{
    readonly GridCell[] _allRound = [new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(1, 1), new(0, 1), new(-1, 1), new(-1, 0)];

    protected override ReadOnlySpan<GridCell> Neighbours => _allRound;

    protected override double Weight => Const.AStarPathWeightValue;

    /// <summary>The cost of the step to the neighbour with this index. Straight and diagonal steps take turns.</summary>
    public double NeighborDistance(int index) => index % 2 == 1 ? 1 : Round(Math.Sqrt(2));

    protected override double Round(double cost) => (float)cost;
}
