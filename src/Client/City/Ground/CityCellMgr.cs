using System.Numerics;
using Client.Diagnostics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;

namespace Client.City.Ground;

/// <summary>
/// The grid that shows where a building may be put. It draws into the scene object "cell_item" and keeps each cell's status.
/// A cell's id is x * 10000 + z, where a negative coordinate n is written as 1000 - n.
/// </summary>
sealed class CityCellMgr
{
    public enum EnumCellStatus { None, Normal, Valid, Invalid }

    internal const int m_grid_id_x_offset = 10000, m_grid_id_head_offset = 1000;
    const string ObjectName = "cell_item";

    static CityCellMgr? m_cityEidt;

    public Dictionary<int, EnumCellStatus> m_cell_item_list = [];

    readonly List<int> m_update_pos_list = [];
    readonly List<EnumCellStatus> m_update_status_list = [];
    readonly Dictionary<int, bool> _revisited = [];

    // The caller's own maps of the last update.
    Dictionary<int, bool>? last_valid_dict, last_invalid_dict;
    CellMesh? _cells;

    public static CityCellMgr Instatnce => m_cityEidt ??= new CityCellMgr();

    /// <summary>Kept once it is found, because the search doesn't see it while it is hidden.</summary>
    public SceneObject? Cell_Item_Go
    {
        get
        {
            if (field == null) field = Scene.Find(ObjectName);
            return field;
        }
    }

    CellMesh Cells => _cells ?? throw new InvalidOperationException("The edit grid has no cells yet: call CityCellMgr's Init first");

    public void Init(int xSize, int ySize) => InitItem(xSize, ySize);

    public void InitItem(int xSize, int ySize)
    {
        m_cell_item_list.Clear();
        InitEditCell(xSize, ySize, 1, 0.96f);
        for (var x = 0; x < xSize; x++)
            for (var z = 0; z < ySize; z++) m_cell_item_list[GetGridIdByCoord(x, z)] = EnumCellStatus.Normal;
    }

    /// <param name="gap">A quad's side as a share of the cell's size.</param>
    public void InitEditCell(int width, int height, int size, float gap)
    {
        _cells?.Mesh.Destroy();
        _cells = new CellMesh(width, height, size, gap);
        Cell_Item_Go?.GetBelow<MeshFilter>(activeOnly: false)?.Mesh = _cells.Mesh;
    }

    /// <summary>
    /// Shows the given cells as valid and invalid, and returns those of the last call to normal. A cell in both maps is valid.
    /// With can_merge, invalid cells are drawn blank. Only the maps' keys count.
    /// </summary>
    public void UpdateEditCell(bool can_merge, Dictionary<int, bool>? valid_dict, Dictionary<int, bool>? invalid_dict)
    {
        _revisited.Clear();
        foreach (var ids in (ReadOnlySpan<Dictionary<int, bool>?>)[last_invalid_dict, last_valid_dict, valid_dict, invalid_dict])
            MarkGidAsNeedUpdate(ids, _revisited);
        foreach (var id in _revisited.Keys)
        {
            var status = EnumCellStatus.Normal;
            if (valid_dict?.ContainsKey(id) == true) status = EnumCellStatus.Valid;
            else if (invalid_dict?.ContainsKey(id) == true) status = can_merge ? EnumCellStatus.None : EnumCellStatus.Invalid;
            if (!m_cell_item_list.TryGetValue(id, out var old)) ReportUnknown(id);
            else if (status != old) Queue(id, status);
        }
        ShowQueued();
        last_valid_dict = valid_dict;
        last_invalid_dict = invalid_dict;
    }

    /// <summary>Returns every cell to normal, and empties the maps that the last UpdateEditCell was given.</summary>
    public void SetEditCell()
    {
        foreach (var (id, status) in m_cell_item_list)
            if (status != EnumCellStatus.Normal) Queue(id, EnumCellStatus.Normal);
        ShowQueued();
        last_valid_dict?.Clear();
        last_invalid_dict?.Clear();
    }

    /// <summary>Changes how the cells look, not their stored status.</summary>
    public void UpdateUV(List<int> pos_list, List<EnumCellStatus> status_list)
    {
        for (var i = 0; i < pos_list.Count; i++) SetCell(Cells, pos_list[i], (int)status_list[i]);
        _cells?.Upload();
    }

    public void MarkGidAsNeedUpdate(Dictionary<int, bool>? data_dict, Dictionary<int, bool> update_dict)
    {
        if (data_dict == null) return;
        foreach (var id in data_dict.Keys) update_dict[id] = true;
    }

    /// <param name="uvs">Not used; scripts still pass it.</param>
    public void AddSquare(int index, float x_offset, float z_offset, Vector3[] verts, int[] triangles, Vector2[]? uvs) =>
        Cells.AddSquare(index, x_offset, z_offset, verts, triangles);

    public void SetUvs(int index, EnumCellStatus type) => Cells.SetUvs(index, (int)type);

    public Vector2[] GetUvsByType(EnumCellStatus type) => [.. CellMesh.GetUvsByType((int)type)];

    public Color GetColorByType(EnumCellStatus type) => CellMesh.GetColorByType((int)type);

    public int GetGridIdByCoord(int x, int z) => NormalToHeadNum(x) * m_grid_id_x_offset + NormalToHeadNum(z);

    public int NormalToHeadNum(int normal_num) => normal_num >= 0 ? normal_num : m_grid_id_head_offset - normal_num;

    public void SetVisiable(bool isActive) => Cell_Item_Go?.Active = isActive;

    /// <summary>The next read of Instatnce makes a new manager.</summary>
    public void Clear() => m_cityEidt = null;

    /// <summary>Sets the quad of a cell id. An id outside the grid is an error line.</summary>
    internal static void SetCell(CellMesh cells, int id, int status)
    {
        var index = cells.IndexOf(HeadNumToNormal(id / m_grid_id_x_offset), HeadNumToNormal(id % m_grid_id_x_offset));
        if (index >= 0) cells.SetUvs(index, status);
        else ReportUnknown(id);
    }

    static int HeadNumToNormal(int part) => part < m_grid_id_head_offset ? part : m_grid_id_head_offset - part;

    static void ReportUnknown(int id) => Debuger.LogError("不存在的节点:" + id);

    void Queue(int id, EnumCellStatus status)
    {
        m_cell_item_list[id] = status;
        m_update_pos_list.Add(id);
        m_update_status_list.Add(status);
    }

    void ShowQueued()
    {
        UpdateUV(m_update_pos_list, m_update_status_list);
        m_update_pos_list.Clear();
        m_update_status_list.Clear();
    }
}
