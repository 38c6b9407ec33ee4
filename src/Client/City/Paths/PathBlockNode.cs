using System.Numerics;
using SpatialEngine;

namespace Client.City.Paths;

/// <summary>A cell of the legacy managers' walk grids. Their paths are chains of these.</summary>
sealed class PathBlockNode(int x, int y, bool isWall, bool needBlock, Vector3 pos) : IPathNode<object?>
{
    public int x = x, y = y;
    public bool IsWall = isWall, IsNeedBlock = needBlock;
    public Vector3 Pos = pos;

    /// <summary>The cell before this one on the last wander path that led here.</summary>
    public PathBlockNode? parent;

    /// <summary>The number of steps to this cell on that path.</summary>
    public int layer;

    public PathBlockNode(int x, int y, bool isWall, Vector3 pos) : this(x, y, isWall, false, pos) { }

    /// <summary>Copies all but the marks of the wander search.</summary>
    public PathBlockNode(PathBlockNode bpn) : this(bpn.x, bpn.y, bpn.IsWall, bpn.IsNeedBlock, bpn.Pos) { }

    public static PathBlockNode New(int x, int y, bool isWall, bool needBlock, Vector3 pos) => new(x, y, isWall, needBlock, pos);

    public bool IsWalkable(object? inContext = null) => !IsWall && !IsNeedBlock;

    public void Reset()
    {
        parent = null;
        layer = int.MaxValue;
    }

    public void SetNeedBlock(bool needBlock) => IsNeedBlock = needBlock;
}
