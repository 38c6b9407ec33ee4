using Engine;

namespace Client.Tools.Editors.CityLayers;

/// <summary>
/// What the city editor's three layers share: the grids, the current area and layer, and the way to ask for a cell's area.
/// </summary>
static class CityEditorParam
{
    public const float grid_length = 1, hex_length = 2;

    /// <summary>The area of whatever lies outside the grids.</summary>
    public const int Outside = -1;

    public static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    public static event Action<int>? OnSubAreaIdChanged;

    public static GridCoordinate GridCoordinate { get; } = new(grid_length);
    public static HexCoordinate HexCoordinate { get; } = new(hex_length);

    // The area editor sets these four when it wakes.
    public static int hex_width { get; set; }
    public static int hex_height { get; set; }
    public static Func<Coord, int>? GetSubAreaIdByHexIdHandler { get; set; }
    public static Func<Coord, int>? GetSubAreaIdByGridIdHandler { get; set; }

    /// <summary>Whether only the current area is shown in full.</summary>
    public static bool focus_sub_area { get; set; }

    public static int sub_area_id { get; private set; }
    public static CityEditorLayer layer { get; private set; }

    public static Color sub_area_color => SubAreaDefine.Instance.GetColor(sub_area_id);

    public static void SetLayer(CityEditorLayer layer_new) => layer = layer_new;

    public static void SetSubAreaId(int id)
    {
        if (id == sub_area_id) return;
        sub_area_id = id;
        OnSubAreaIdChanged?.Invoke(id);
    }

    public static bool IsInFocus(int id) => !focus_sub_area || id == sub_area_id;

    public static Color GetSubAreaColor(int id)
    {
        if (id == sub_area_id) return sub_area_color;
        if (!IsSubAreaIdValid(id)) return Color.Clear;
        return focus_sub_area ? Grey : SubAreaDefine.Instance.GetColor(id);
    }

    public static bool IsSubAreaIdValid(int id) => SubAreaDefine.Instance.IsSubAreaIdValid(id);

    public static int GetSubAreaIdByGrid(Coord grid) => GetSubAreaIdByGridIdHandler?.Invoke(grid) ?? Outside;

    public static int GetSubAreaIdByHex(Coord grid) => GetSubAreaIdByHexIdHandler?.Invoke(grid) ?? Outside;

    public static int GetSubAreaIdByGridId(int pos_id) => GetSubAreaIdByGrid(GridCoordinate.GetCoordsByGridId(pos_id));

    public static int GetSubAreaIdByHexId(int pos_id) => GetSubAreaIdByHex(HexCoordinate.GetCoordsByHexId(pos_id));
}
