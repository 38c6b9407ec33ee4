using Client.Common;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;
using static Client.WorldMap.Fog.WorldMapFogState;

namespace Client.WorldMap.Fog;

/// <summary>
/// The world's fog layer. It changes WorldMapFogState for scripts, and mirrors it into a mask for the renderers below. A second texture
/// holds the twinkles: cells that pulse between two colours. Of both, only what has changed is sent to the GPU.
/// </summary>
sealed class WorldMapFog : Behaviour
{
    /// <summary>The mask's alpha where the ground is visible, and where it is fogged: one half.</summary>
    const byte ColorVisible = 0, ColorInVisible = 128;

    /// <param name="pixels">Indices into the twinkle texture.</param>
    sealed record FogTwinkStruct(List<int> pixels, PixelArea area, float begin_time, TwinColor colors);

    /// <summary>Running twinkles, and stopped ones whose pixels must still be reset, by type.</summary>
    readonly Dictionary<int, FogTwinkStruct> m_twink_type_dict = [], m_clear_twink_type_dict = [];
    readonly ChangedArea _changed = new();
    Texture m_mask_tex = null!, m_twinkle_tex = null!;

    bool _hasStepped;

    /// <summary>The blend between a twinkle's two colours, over one pulse from 0 to 1.</summary>
    [Setting] public AnimationCurve curve = new();

    /// <summary>The colours of the twinkle types 0 to 3.</summary>
    [Setting] public List<TwinColor> color_list = [];
    [Setting] public Color no_twinkle_color;

    // The settings of the newest fog layer, for the decorations beside it.
    public static Color NoTwinkleColor { get; set; }
    public static AnimationCurve? FogTwinkleCurve { get; set; }
    public static List<TwinColor>? FogTwinkleColorList { get; set; }

    /// <summary>Fogs everything and forgets all twinkles.</summary>
    public void Reset()
    {
        Instance.Reset();
        _changed.Clear();
        m_mask_tex.Data.AsSpan().Fill(ColorInVisible);
        m_mask_tex.Upload();
        m_twinkle_tex.Pixels.Fill(NoTwinkleColor);
        m_twinkle_tex.Upload();
        m_twink_type_dict.Clear();
        m_clear_twink_type_dict.Clear();
    }

    /// <summary>Reveals or fogs a rectangle of cells, edges included. The last two arguments are ignored.</summary>
    public void SetRectVisible(int min_x, int min_y, int max_x, int max_y, bool visible, bool tween = false, int start_grid_id = -1)
    {
        foreach (var (x, y) in CellsOf(min_x, min_y, max_x, max_y)) Instance.SetCell(x, y, !visible);
        PaintIfNew();
    }

    /// <summary>Reveals or fogs the listed cells. The last two arguments are ignored.</summary>
    public void SetGridXYListVisible(int[] x_list, int[] y_list, bool visible, bool tween = false, int start_grid_id = -1)
    {
        if (y_list.Length == 0) return;
        for (var i = 0; i < x_list.Length; i++) Instance.SetCell(x_list[i], y_list[i], !visible);
        PaintIfNew();
    }

    public void SetProvinceVisible(int mapId, int[] province, bool visible)
    {
        if (province.Length > 0) Instance.SetProvinceVisible(mapId, province, visible);
        PaintIfNew();
    }

    public void SetInnerAreaVisible(int mapId, int[] area, bool visible)
    {
        if (area.Length > 0) Instance.SetInnerAreaVisible(mapId, area, visible);
        PaintIfNew();
    }

    public void ClearTwink(int twinkle_type)
    {
        if (m_twink_type_dict.Remove(twinkle_type, out var twinkle)) m_clear_twink_type_dict.TryAdd(twinkle_type, twinkle);
    }

    /// <summary>
    /// Replaces or stops the twinkle of a type. twinkle_time is the real time at which its pulse began. Empty lists change nothing.
    /// </summary>
    public void SetGridXYListTwinkle(int[] x_list, int[] y_list, int twinkle_type, float twinkle_time, bool is_twinkle)
    {
        if (x_list.Length == 0 || y_list.Length == 0) return;
        ClearTwink(twinkle_type);
        if (is_twinkle) StartTwinkle(x_list.Select((x, i) => (x, y_list[i])), twinkle_type, twinkle_time);
    }

    /// <summary>
    /// Like SetGridXYListTwinkle, but each two entries are the first and last cell of a rectangle. Empty lists stop the twinkle.
    /// </summary>
    public void SetGridXYRangeTwinkle(int[] x_list, int[] y_list, int twinkle_type, float twinkle_time, bool is_twinkle)
    {
        ClearTwink(twinkle_type);
        if (!is_twinkle || y_list.Length == 0) return;
        var cells = Enumerable.Range(0, x_list.Length / 2)
            .SelectMany(i => CellsOf(x_list[2 * i], y_list[2 * i], x_list[2 * i + 1], y_list[2 * i + 1]));
        StartTwinkle(cells, twinkle_type, twinkle_time);
    }

    protected override void Awake()
    {
        FogTwinkleCurve = curve;
        FogTwinkleColorList = color_list;
        NoTwinkleColor = no_twinkle_color;
        m_mask_tex = new Texture(TextureWidth, TextureHeight, PixelFormat.Alpha8) { Name = "fog mask" };
        m_twinkle_tex = new Texture(TextureWidth, TextureHeight) { Name = "fog twinkles" };
        foreach (var renderer in new Each<Renderer>(Transform, Reach.Active))
        {
            renderer.Material.Values.SetTexture("_MaskTex", m_mask_tex);
            renderer.Material.Values.SetTexture("_FlashTex1", m_twinkle_tex);
        }
        Instance.Watch(_changed);
        Reset();
    }

    protected override void Step()
    {
        _hasStepped = true;
        PaintMask();

        foreach (var twinkle in m_clear_twink_type_dict.Values) Paint(twinkle, NoTwinkleColor);
        m_clear_twink_type_dict.Clear();
        foreach (var twinkle in m_twink_type_dict.Values) Paint(twinkle, twinkle.colors.Now(twinkle.begin_time, curve));
    }

    protected override void OnDestroy()
    {
        Instance.Unwatch(_changed);
        m_mask_tex.DestroyNow();
        m_twinkle_tex.DestroyNow();
    }

    /// <summary>The cells of a rectangle that lie inside the grid.</summary>
    static IEnumerable<(int X, int Y)> CellsOf(int left, int bottom, int right, int top)
    {
        for (var y = Math.Max(bottom, 0); y <= Math.Min(top, HeightCellNum - 1); y++)
            for (var x = Math.Max(left, 0); x <= Math.Min(right, WidthCellNum - 1); x++) yield return (x, y);
    }

    void StartTwinkle(IEnumerable<(int X, int Y)> cells, int type, float beginTime)
    {
        var pixels = new List<int>();
        var around = new ChangedArea();
        foreach (var cell in cells)
        {
            if (!IsValidFogXY(cell.X, cell.Y)) continue;
            var (column, row) = FogXy2BufferXy(cell.X, cell.Y);
            for (var y = row; y < row + GridHeightPixel; y++)
            {
                for (var x = column; x < column + GridWidthPixel; x++)
                {
                    pixels.Add(y * TextureWidth + x);
                    around.Include(x, y);
                }
            }
        }
        if (pixels.Count > 0) m_twink_type_dict[type] = new FogTwinkStruct(pixels, around.Area, beginTime, TwinColor.Of(color_list, type));
    }

    /// <summary>Until the first step, changes are painted at once, since the frame in which a layer is made is drawn before that.</summary>
    void PaintIfNew()
    {
        if (!_hasStepped) PaintMask();
    }

    void PaintMask()
    {
        if (_changed.IsEmpty) return;
        var area = _changed.Area;
        _changed.Clear();
        var mask = m_mask_tex.Data;
        var state = Instance;
        for (var y = area.Y; y < area.Y + area.Height; y++)
            for (int i = y * TextureWidth + area.X, end = i + area.Width; i < end; i++)
                mask[i] = state.GetBufferVisible(i) ? ColorInVisible : ColorVisible;
        m_mask_tex.Upload(area);
    }

    void Paint(FogTwinkStruct twinkle, Color32 color)
    {
        var pixels = m_twinkle_tex.Pixels;
        foreach (var index in twinkle.pixels) pixels[index] = color;
        m_twinkle_tex.Upload(twinkle.area);
    }
}
