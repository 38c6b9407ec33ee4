using System.Collections;
using System.Globalization;
using Client.Common.Json;
using Client.WorldMap.Cells;

namespace Client.WorldMap.Fog;

/// <summary>
/// Which of the world's fog cells are still fogged. A cell owns two by two bits, each a pixel of the mask; a set bit is fog.
/// </summary>
sealed class WorldMapFogState
{
    public const int WidthCellNum = 340, HeightCellNum = 160, GridWidthPixel = 2, GridHeightPixel = 2;
    public const int TextureWidth = WidthCellNum * GridWidthPixel, TextureHeight = HeightCellNum * GridHeightPixel;

    /// <summary>The fogged cells among a cell and its eight neighbours.</summary>
    [Flags]
    enum EnumFogSide
    {
        None = 0, Mid = 1,
        Left = 2, Right = 4, Top = 8, Bot = 16,
        TopLeft = 32, TopRight = 64, BotLeft = 128, BotRight = 256,
    }

    static readonly (EnumFogSide Side, int X, int Y)[] s_neighbours =
    [
        (EnumFogSide.Mid, 0, 0), (EnumFogSide.Left, -1, 0), (EnumFogSide.Right, 1, 0), (EnumFogSide.Top, 0, 1), (EnumFogSide.Bot, 0, -1),
        (EnumFogSide.TopLeft, -1, 1), (EnumFogSide.TopRight, 1, 1), (EnumFogSide.BotLeft, -1, -1), (EnumFogSide.BotRight, 1, -1),
    ];

    /// <summary>
    /// The edge tiles, each with the cells that must be fogged and those that must be clear. The last one that applies counts.
    /// </summary>
    static readonly (EnumFogSide Fogged, EnumFogSide Clear, string Tile)[] FogDisplayType =
    [
        (EnumFogSide.Mid, EnumFogSide.None, "Fog_middle"),
        (EnumFogSide.Left | EnumFogSide.Bot, EnumFogSide.None, "Fog_up_right_corner"),
        (EnumFogSide.Right | EnumFogSide.Bot, EnumFogSide.None, "Fog_up_left_corner"),
        (EnumFogSide.Left | EnumFogSide.Top, EnumFogSide.None, "Fog_down_right_corner"),
        (EnumFogSide.Right | EnumFogSide.Top, EnumFogSide.None, "Fog_down_left_corner"),
        (EnumFogSide.Left, EnumFogSide.Top | EnumFogSide.Bot, "Fog_right_middle"),
        (EnumFogSide.Right, EnumFogSide.Top | EnumFogSide.Bot, "Fog_left_middle"),
        (EnumFogSide.Top, EnumFogSide.Left | EnumFogSide.Right, "Fog_down_middle"),
        (EnumFogSide.Bot, EnumFogSide.Left | EnumFogSide.Right, "Fog_up_middle"),
        (EnumFogSide.BotLeft, EnumFogSide.Bot | EnumFogSide.Left, "Fog_up_right"),
        (EnumFogSide.BotRight, EnumFogSide.Bot | EnumFogSide.Right, "Fog_up_left"),
        (EnumFogSide.TopLeft, EnumFogSide.Top | EnumFogSide.Left, "Fog_down_right"),
        (EnumFogSide.TopRight, EnumFogSide.Top | EnumFogSide.Right, "Fog_down_left"),
    ];

    readonly BitArray m_buffer = new(TextureWidth * TextureHeight);

    /// <summary>The province and inner-area files by name, kept until the reload. Workers read and parse them.</summary>
    readonly Dictionary<string, Task<JSONObject?>> _files = [];

    /// <summary>One for each fog layer, which clears it when it has painted the changes.</summary>
    readonly List<ChangedArea> _watchers = [];

    public static WorldMapFogState Instance { get; } = new();

    /// <summary>Fogs everything.</summary>
    public void Reset()
    {
        m_buffer.SetAll(true);
        foreach (var changed in _watchers)
        {
            changed.Include(0, 0);
            changed.Include(TextureWidth - 1, TextureHeight - 1);
        }
    }

    public static bool IsValidFogXY(int x, int y) => (uint)x < WidthCellNum && (uint)y < HeightCellNum;

    /// <summary>The column and row of a cell's first bit.</summary>
    public static (int X, int Y) FogXy2BufferXy(int x, int y) => (x * GridWidthPixel, y * GridHeightPixel);

    /// <summary>False outside the grid.</summary>
    public bool GetFogIsClearByXy(int xIndex, int yIndex) => IsValidFogXY(xIndex, yIndex)
        && !m_buffer[yIndex * GridHeightPixel * TextureWidth + xIndex * GridWidthPixel];

    /// <summary>True where the fog is visible.</summary>
    public bool GetBufferVisible(int index) => m_buffer[index];

    public void SetBufferVisible(int index, bool alpha)
    {
        if (m_buffer[index] == alpha) return;
        m_buffer[index] = alpha;
        foreach (var changed in _watchers) changed.Include(index % TextureWidth, index / TextureWidth);
    }

    public void SetBufferByMapIndex(int mapIndex, bool alpha) => SetCell(mapIndex % WidthCellNum, mapIndex / WidthCellNum, alpha);

    /// <summary>A cell outside the grid is skipped.</summary>
    public void SetCell(int x, int y, bool isFogged)
    {
        if (!IsValidFogXY(x, y)) return;
        var (column, row) = FogXy2BufferXy(x, y);
        for (var j = 0; j < GridHeightPixel; j++)
            for (var i = 0; i < GridWidthPixel; i++) SetBufferVisible((row + j) * TextureWidth + column + i, isFogged);
    }

    static string ProvinceFile(int mapId) => "fog_info_" + mapId;

    static string InnerAreaFile(int mapId) => "center_area_coords_" + mapId;

    /// <summary>Starts to read both files of a map, unless they are known.</summary>
    public void ReadFiles(int mapId)
    {
        StartReading(ProvinceFile(mapId));
        StartReading(InnerAreaFile(mapId));
    }

    /// <summary>The cell indices of each province, by its id.</summary>
    public JSONObject GetProvinceData(int mapId) => FileOf(ProvinceFile(mapId));

    public JSONObject GetInnerAreaData(int mapId) => FileOf(InnerAreaFile(mapId));

    public void SetProvinceVisible(int mapId, int[] province, bool visible) => SetListed(GetProvinceData(mapId), province, visible);

    public void SetInnerAreaVisible(int mapId, int[] area, bool visible) => SetListed(GetInnerAreaData(mapId), area, visible);

    /// <summary>One element: the name of the cell's edge tile, or null if no fog is near.</summary>
    public string?[] GetFogTypeList(int x, int y)
    {
        var fogged = EnumFogSide.None;
        foreach (var (side, dx, dy) in s_neighbours)
            if (!GetFogIsClearByXy(x + dx, y + dy)) fogged |= side;

        string? last = null;
        foreach (var (needed, clear, tile) in FogDisplayType)
            if ((fogged & needed) == needed && (fogged & clear) == 0) last = tile;
        return [last];
    }

    /// <summary>From now on, the area grows around each bit that changes.</summary>
    public void Watch(ChangedArea changed) => _watchers.Add(changed);

    public void Unwatch(ChangedArea changed) => _watchers.Remove(changed);

    public void ForgetFiles() => _files.Clear();

    /// <summary>A file that was missing or broken is read again, because a download may have brought a good one.</summary>
    Task<JSONObject?> StartReading(string name)
    {
        var isKnown = _files.TryGetValue(name, out var reading)
            && (!reading.IsCompleted || reading is { IsCompletedSuccessfully: true, Result: not null });
        if (isKnown) return reading!;
        reading = MapFile.ReadLater(name);
        _files[name] = reading;
        return reading;
    }

    /// <summary>Waits for the worker, if it hasn't finished.</summary>
    JSONObject FileOf(string name) => StartReading(name).GetAwaiter().GetResult() ?? new JSONObject(JSONObject.Type.OBJECT);

    void SetListed(JSONObject file, int[] ids, bool visible)
    {
        foreach (var id in ids)
        {
            if (file[id.ToString(CultureInfo.InvariantCulture)] is not { IsArray: true } cells) continue;
            foreach (var cell in cells.AsArray) SetBufferByMapIndex(cell.AsInt(), !visible);
        }
    }
}
