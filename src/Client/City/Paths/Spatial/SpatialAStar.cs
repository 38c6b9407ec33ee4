using Client.App;
using Client.City.Paths;

namespace SpatialEngine;

/// <summary>A spatial finder that weights its estimate by Const.AStarPathWeightValue and counts in floats.</summary>
sealed class SpatialAStar<TPathNode, TUserContext>(TPathNode[,] inGrid) : SpatialSearch<TPathNode, TUserContext>(inGrid) where TPathNode : IPathNode<TUserContext>
{
    readonly GridCell[] _allRound = [new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(1, 1), new(0, 1), new(-1, 1), new(-1, 0)];

    protected override ReadOnlySpan<GridCell> Neighbours => _allRound;

    protected override double Weight => Const.AStarPathWeightValue;

    protected override double Round(double cost) => (float)cost;
}
