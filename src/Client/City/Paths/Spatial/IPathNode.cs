namespace SpatialEngine;

/// <summary>A cell of a spatial finder's grid.</summary>
interface IPathNode<in TUserContext>
{
    /// <param name="inContext">Whatever the caller passed with its request.</param>
    bool IsWalkable(TUserContext inContext);
}
