using Client.City.Paths;

namespace SpatialEngine;

/// <summary>The finder of the legacy managers. Its A* is unweighted and counts in doubles, so it finds the shortest route.</summary>
sealed class SpatialAStar_old<TPathNode, TUserContext>(TPathNode[,] inGrid) : SpatialSearch<TPathNode, TUserContext>(inGrid)
    where TPathNode : IPathNode<TUserContext>
{
    readonly GridCell[] _rowByRow = [new(-1, -1), new(0, -1), new(1, -1), new(-1, 0), new(1, 0), new(-1, 1), new(0, 1), new(1, 1)];

    protected override ReadOnlySpan<GridCell> Neighbours => _rowByRow;

    protected override double Weight => 1;

    protected override double Round(double cost) => cost;
}
