using Engine.Objects;
using Engine.UI.Controls;

namespace Client.Tools.Editors.CityLayers;

/// <summary>
/// The layer of areas. They are painted on hexagons; each square belongs to the area of the hexagon at its centre, and the squares are
/// exported. It stays in view under the other layers, and tells them which area a cell lies in.
/// </summary>
sealed class SubAreaEditor : CityHexEditorBase
{
    public const string path = Folder + "SubAreaData.json", path_export_grid = ExportFolder + "分区数据.csv";

    CellRange _squares, _hexagons;

    /// <summary>Each hexagon's area, by its index in the range.</summary>
    int[] hex_cells = [];

    GridMesh grid_mesh = null!;
    HexMesh hex_mesh = null!;
    Toggle toggle_cell = null!;

    /// <summary>Whether the squares are shown in place of the hexagons. They can't be painted.</summary>
    [Setting] public bool ShowGrid { get; set; }

    [Setting] public int grid_width { get; set; } = 75;
    [Setting] public int grid_height { get; set; } = 75;
    [Setting] public int hex_width { get; set; } = 35;
    [Setting] public int hex_height { get; set; } = 35;

    public override (string Name, string Text) SavedFile => (path, RecordFile.Write(new SubAreaData
    {
        config_list = SubAreaDefine.Instance.config_list,
        cell_list = [.. _hexagons.Cells.Select(GetHexCell).Where(static cell => cell.sub_area_id != 0)],
    }));

    /// <summary>A caption, and for each area a line with its runs of squares.</summary>
    public static string ExportGridData(CellRange squares, Func<Coord, int> areaOf)
    {
        var areas = squares.Runs(areaOf)
            .Where(static run => run.Key > 0)
            .GroupBy(static run => run.Key, static run => run.Run)
            .OrderBy(static area => area.Key);
        var lines = areas.Select(FormattableString (area) => $"{area.Key},\"{string.Join('#', area)}\"");
        return RecordFile.Lines("sub_area_id,rectangles", lines);
    }

    public override CityEditorLayer GetLayer() => CityEditorLayer.分区层;

    public override void OnClickExport() => EditorDesk.Instance.Export(path_export_grid, ExportGridData(_squares, GetSubAreaIdByGrid));

    public override void OnSubAreaSelect() => UpdateMesh();

    public override void OnFocusSubAreaChanged() => UpdateMesh();

    public override void SetSelected(bool selected)
    {
        if (selected) SubAreaDefine.Instance.ShowProperties();
        else toggle_cell.Checked = false;
    }

    public int GetSubAreaIdByHex(Coord hex) => _hexagons.IndexOf(hex) is >= 0 and var index ? hex_cells[index] : CityEditorParam.Outside;

    public int GetSubAreaIdByGrid(Coord grid)
    {
        if (!_squares.Contains(grid)) return CityEditorParam.Outside;
        var place = CityEditorParam.GridCoordinate.GetPosition(grid);
        return GetSubAreaIdByHex(CityEditorParam.HexCoordinate.FromPosition(place));
    }

    public SubAreaData.Cell GetHexCell(Coord hex) => new(HexCoordinate.GetHexIdByCoords(hex), GetSubAreaIdByHex(hex));

    /// <summary>Puts a hexagon into an area. One outside the grid is ignored.</summary>
    public void CreateHexCell(Coord hex, int sub_area_id)
    {
        if (_hexagons.IndexOf(hex) is not (>= 0 and var index) || hex_cells[index] == sub_area_id) return;
        hex_cells[index] = sub_area_id;
        hex_mesh.TriangulateOne(index, CityEditorParam.GetSubAreaColor(sub_area_id));
    }

    protected override void HandleInput(Coord hex)
    {
        if (!ShowGrid) CreateHexCell(hex, CityEditorParam.sub_area_id);
    }

    protected override void Awake()
    {
        _squares = CellRange.Centred(grid_width, grid_height);
        _hexagons = CellRange.Centred(hex_width, hex_height);
        CityEditorParam.hex_width = hex_width;
        CityEditorParam.hex_height = hex_height;
        CityEditorParam.GetSubAreaIdByHexIdHandler = GetSubAreaIdByHex;
        CityEditorParam.GetSubAreaIdByGridIdHandler = GetSubAreaIdByGrid;
        hex_cells = new int[_hexagons.Count];
        hex_mesh = Require<HexMesh>("hex");
        grid_mesh = Require<GridMesh>("grid");
        hex_mesh.Triangulate(_hexagons.Cells.Select(CityEditorParam.HexCoordinate.GetPosition));
        grid_mesh.Triangulate(_squares.Cells.Select(CityEditorParam.GridCoordinate.GetPosition));

        var palette = SubAreaDefine.Instance;
        if (EditorDesk.Instance.Load(path, Read) is { } saved)
        {
            palette.config_list = saved.config_list;
            palette.OnListChanged();
            foreach (var cell in saved.cell_list) CreateHexCell(HexCoordinate.GetCoordsByHexId(cell.pos_id), cell.sub_area_id);
        }
        palette.EventSubAreaConfigChanged += _ => UpdateMesh();
        palette.EventSubAreaConfigSetChanged += EraseRemovedAreas;

        toggle_cell = UIRoot!.Require<Toggle>("ToggleCell");
        toggle_cell.Checked = ShowGrid;
        toggle_cell.ValueChanged = OnShowGridChanged;
        OnShowGridChanged(ShowGrid);
    }

    SubAreaData Read(string text)
    {
        var saved = RecordFile.Read<SubAreaData>(text);
        int[] ids = [.. saved.config_list.Select(static entry => entry.sub_area_id)];
        SubAreaDefine.CheckIds(ids);
        foreach (var (id, area) in saved.cell_list)
            if (!_hexagons.Contains(HexCoordinate.GetCoordsByHexId(id)) || !ids.Contains(area))
                throw new FormatException($"the hexagon {id} lies outside the grid, or its area isn't listed");
        return saved;
    }

    /// <summary>An area that has left the palette couldn't be seen any more, but would still be exported.</summary>
    void EraseRemovedAreas()
    {
        var erased = hex_cells.Count(static area => !CityEditorParam.IsSubAreaIdValid(area));
        if (erased > 0)
            EditorDesk.Instance.Complain(
                $"{erased} hexagons were erased with their area's id. To get them back, open the editor again without saving.");
        foreach (ref var area in hex_cells.AsSpan())
            if (!CityEditorParam.IsSubAreaIdValid(area)) area = 0;
        UpdateMesh();
    }

    void OnShowGridChanged(bool b)
    {
        ShowGrid = b;
        grid_mesh.SceneObject.Active = b;
        hex_mesh.SceneObject.Active = !b;
        UpdateMesh();
    }

    /// <summary>Recolours the whole of the mesh that is shown.</summary>
    void UpdateMesh()
    {
        var (mesh, range) = ShowGrid ? ((TileMesh)grid_mesh, _squares) : (hex_mesh, _hexagons);
        for (var i = 0; i < range.Count; i++)
            mesh.TriangulateOne(i, CityEditorParam.GetSubAreaColor(ShowGrid ? GetSubAreaIdByGrid(range.CellAt(i)) : hex_cells[i]));
    }
}
