namespace Client.WorldMap.Fog.Bricks;

/// <summary>
/// The five shapes of a block: 0 an outer corner, 1 an inner corner, 2 an edge, 3 all fog, 4 all clear. The two corners share an image, and
/// so do the last two. A relative index is a position in a shape's own, unrotated layout of 4 by 4.
/// </summary>
static class BrickTables
{
    public const int Fogged = 3, Clear = 4;

    /// <summary>By type.</summary>
    public static readonly int[] brickImageType = [0, 0, 1, 2, 2];

    /// <summary>By type, the relative indices that are clear.</summary>
    public static readonly int[][] brickRelativeIndexToVisible =
    [
        [10, 11, 14, 15],
        [2, 3, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15],
        [2, 3, 6, 7, 10, 11, 14, 15],
        [],
        [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15],
    ];

    /// <summary>By image, rotation and the cell's index in its block. Cells that trigger the same patches share a relative index.</summary>
    public static readonly int[][][] brickGridIndexToRelativeIndex =
    [
        [
            [0, 1, 2, 3, 4, 5, 6, 6, 8, 9, 10, 11, 12, 9, 14, 15],
            [3, 6, 11, 15, 2, 6, 10, 14, 1, 5, 9, 9, 0, 4, 8, 12],
            [15, 14, 9, 12, 11, 10, 9, 8, 6, 6, 5, 4, 3, 2, 1, 0],
            [12, 8, 4, 0, 9, 9, 5, 1, 14, 10, 6, 2, 15, 11, 6, 3],
        ],
        [
            [1, 1, 2, 3, 1, 1, 2, 3, 1, 1, 2, 3, 1, 1, 2, 3],
            [3, 3, 3, 3, 2, 2, 2, 2, 1, 1, 1, 1, 1, 1, 1, 1],
            [3, 2, 1, 1, 3, 2, 1, 1, 3, 2, 1, 1, 3, 2, 1, 1],
            [1, 1, 1, 1, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3],
        ],
        [new int[16], new int[16], new int[16], new int[16]],
    ];

    /// <summary>By image and rotation, the rotation of the mirrored block.</summary>
    public static readonly int[][] brickMirrorImageRotate = [[3, 2, 1, 0], [2, 1, 0, 3], [0, 0, 0, 0]];

    /// <summary>By image and rotation: the shader's offset at the block's first cell, and what each further cell takes from it.</summary>
    public static readonly (int X, int Y)[][] brickShaderGradualStart =
    [
        [(0, 0), (0, 4), (4, 4), (4, 0)],
        [(0, 5), (5, 4), (4, 5), (5, 0)],
        [(5, 5), (5, 5), (5, 5), (5, 5)],
    ];

    public static readonly (int X, int Y)[][] brickShaderGradualCof =
    [
        [(1, 1), (1, 1), (1, 1), (1, 1)],
        [(1, 0), (0, 1), (1, 0), (0, 1)],
        [(0, 0), (0, 0), (0, 0), (0, 0)],
    ];

    /// <summary>By direction, the two rows of the matrix that turns a pattern clockwise.</summary>
    public static readonly ((int X, int Y) First, (int X, int Y) Second)[] matrics =
    [
        ((1, 0), (0, 1)),
        ((0, 1), (-1, 0)),
        ((-1, 0), (0, -1)),
        ((0, -1), (1, 0)),
    ];

    /// <summary>The only places that can trigger a patch, each with the direction in which the patch is laid.</summary>
    public static readonly Dictionary<(int Type, int RelativeIndex), int> triggerDefaultMoveDir = new()
    {
        [(0, 6)] = 2, [(0, 9)] = 3, [(1, 1)] = 3, [(1, 4)] = 2, [(2, 1)] = 3, [(3, 0)] = 0,
    };
}
