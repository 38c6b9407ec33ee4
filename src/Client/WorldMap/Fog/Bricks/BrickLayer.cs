using Engine;
using Engine.Drawing;

namespace Client.WorldMap.Fog.Bricks;

/// <summary>
/// The blocks of WorldMapFogNew, and the texture that tells its shader about them. A cell's pixel holds its offset code and type code
/// twice: before the last reveal in red and green, and now in blue and alpha. Explored cells only ever add up.
/// </summary>
sealed class BrickLayer
{
    /// <summary>The unlock area in cells.</summary>
    public const int innerWidth = 75, innerHeight = 75;

    /// <summary>The blocks, the cells that they cover, and the place of the area's first cell among those.</summary>
    const int gridWidth = 24, gridHeight = 27;
    const int rectWidth = gridWidth * BrickGradual.width, rectHeight = gridHeight * BrickGradual.width;
    const int rectStartX = 11, rectStartY = 23;

    /// <summary>The texture has a border of one pixel.</summary>
    const int offsetTextureWidth = rectWidth + 2, offsetTextureHeight = rectHeight + 2;

    const int CodeBase = 60, CodeRow = 11, AreaSide = 25;

    /// <summary>With this area reached, and not yet the next, the camp's square is drawn shifted.</summary>
    const int CampArea = 2;

    static readonly Color32 s_fogged = new(255, 255, 255, CodeBase);

    /// <summary>The order in which the nine parts of the area open, by column and row.</summary>
    static readonly int[][] areaIndexToId = [[0, 1, 8], [3, 2, 7], [4, 5, 6]];

    readonly Dictionary<(int Type, int RelativeIndex), List<BrickPatch>> patchs = [];
    readonly bool[,] fillRect = new bool[innerWidth, innerHeight];
    readonly Color32[,] colorBufferCache = new Color32[rectWidth, rectHeight];

    /// <summary>The cells whose blocks the last reveal changed.</summary>
    readonly HashSet<(int X, int Y)> visiChanges = [];

    /// <summary>Explored cells for which no patch has matched yet.</summary>
    readonly List<(int X, int Y)> recheckList = [];
    int currentAreaID;
    bool showCampOffset;

    public BrickLayer(BrickPatchManager? patches)
    {
        foreach (var trigger in BrickTables.triggerDefaultMoveDir.Keys) patchs[trigger] = [];
        foreach (var patch in patches?.patchInfos.SelectMany(info => info.patchs) ?? [])
            patchs[(patch.type, patch.relativeIndex)].Add(patch);
    }

    public BrickGradual[][] bricks { get; } = [.. Enumerable.Range(0, gridWidth).Select(_ => new BrickGradual[gridHeight])];

    public Texture Offsets { get; } = new(offsetTextureWidth, offsetTextureHeight) { Name = "block fog offsets" };

    public static bool IsInside(int x, int y) => (uint)x < innerWidth && (uint)y < innerHeight;

    public void ResetBrick()
    {
        Array.Clear(fillRect);
        for (var x = 0; x < gridWidth; x++)
            for (var y = 0; y < gridHeight; y++) bricks[x][y] = new BrickGradual(BrickTables.Fogged, 0, (x, y));
        for (var x = 0; x < rectWidth; x++)
            for (var y = 0; y < rectHeight; y++) colorBufferCache[x, y] = s_fogged;
        Offsets.Pixels.Fill(s_fogged);
        Offsets.Upload();
    }

    public void Reveal(int[] x_list, int[] y_list)
    {
        Record(x_list, y_list);
        EndTransitions();
        ApplyPatches();
        Repaint();
    }

    void Record(int[] x_list, int[] y_list)
    {
        for (var i = 0; i < x_list.Length; i++)
        {
            var x = x_list[i];
            var y = y_list[i];
            if (!IsInside(x, y)) continue;
            fillRect[x, y] = true;

            // Cells of the camp's own rows don't count as having left its area.
            if (y > 20 || currentAreaID != CampArea) currentAreaID = Math.Max(currentAreaID, areaIndexToId[x / AreaSide][y / AreaSide]);
        }
        if (currentAreaID is CampArea or CampArea + 1) showCampOffset = currentAreaID == CampArea;
    }

    void EndTransitions()
    {
        foreach (var (x, y) in visiChanges)
        {
            var now = colorBufferCache[x, y];
            Offsets.Pixels[(y + 1) * offsetTextureWidth + x + 1] = new Color32(now.B, now.A, now.B, now.A);
        }
        visiChanges.Clear();
    }

    /// <summary>One patch can make another match, so the cells that found none are tried again until nothing more happens.</summary>
    void ApplyPatches()
    {
        recheckList.Clear();
        for (var y = 0; y < innerHeight; y++)
            for (var x = 0; x < innerWidth; x++)
                if (fillRect[x, y] && !Settle((x + rectStartX, y + rectStartY))) recheckList.Add((x + rectStartX, y + rectStartY));

        while (recheckList.RemoveAll(Settle) > 0) { }
    }

    /// <summary>False if the cell is still fogged and waits for a patch.</summary>
    bool Settle((int X, int Y) cell)
    {
        var brick = BrickAt(cell);
        var index = brick.GetRelativeIndex(cell);
        return brick.IsPosVisible(index) || !patchs.TryGetValue((brick.type, index), out var list)
            || brick.CheckBrickPattern(index, list, bricks, visiChanges);
    }

    void Repaint()
    {
        foreach (var (x, y) in visiChanges)
        {
            var brick = BrickAt((x, y));
            var offset = brick.GetShaderGradualOffset((x, y));
            var before = colorBufferCache[x, y];
            var typeCode = CodeBase + (brick.type == BrickTables.Fogged ? 0 : CodeRow) + (brick.type == 1 ? 1 : 0);
            var offsetCode = CodeBase + offset.X + CodeRow * offset.Y;
            var color = new Color32(before.B, before.A, (byte)offsetCode, (byte)typeCode);
            colorBufferCache[x, y] = color;

            var isShifted = showCampOffset && x is >= 36 and <= 43 && y is >= 20 and <= 27;
            Offsets.Pixels[isShifted ? (y + 3) * offsetTextureWidth + x + 2 : (y + 1) * offsetTextureWidth + x + 1] = color;
        }
        Offsets.Upload();
    }

    BrickGradual BrickAt((int X, int Y) cell) => bricks[cell.X / BrickGradual.width][cell.Y / BrickGradual.width];
}
