using System.Numerics;
using Engine.Objects;
using Engine.UI.Controls;

namespace Client.Tools.Editors.CityLayers;

/// <summary>
/// The layer of buildings. A click selects one, and a drag moves it; its cell with the lowest x and y follows the pointer.
/// </summary>
sealed class CityBuildingEditor : CityEditorBase
{
    /// <summary>The saved layer.</summary>
    public sealed record BuildingDataList
    {
        public required List<BuildingData> data_list { get; init; }
    }

    public const string path = Folder + "BuildingData.json", path_export = ExportFolder + "建筑数据.csv";

    const int GreatestSide = 100;

    /// <summary>In the order of their making. Where they overlap, a click takes the first.</summary>
    readonly List<Building> building_list = [];

    BuildingInputHandle? input_handle;

    /// <summary>The selected building.</summary>
    Building? building_trans;

    Dictionary<int, string> _names = [];

    [Setting] public SceneObject BuildingPrefab { get; set; } = null!;

    public override (string Name, string Text) SavedFile => (path, RecordFile.Write(new BuildingDataList { data_list = [.. Records] }));

    IEnumerable<BuildingData> Records => building_list.Select(static building => building.GetBuildingData());

    public override CityEditorLayer GetLayer() => CityEditorLayer.建筑层;

    public override ICityInputHandle GetInputHandle() => input_handle ??= new BuildingInputHandle(this);

    public override void OnSubAreaSelect() => OnFocusSubAreaChanged();

    public override void OnFocusSubAreaChanged() => building_list.ForEach(static building => building.UpdateColor());

    /// <summary>The areas may have been painted anew since the layer was last shown.</summary>
    public override void SetSelected(bool selected)
    {
        SceneObject.Active = selected;
        if (!selected) return;
        building_list.ForEach(static building => building.CheckError());
        Select(building_trans);
    }

    public override void OnClickExport()
    {
        var unsound = building_list.Where(building => building.CrossArea
            || building_list.Exists(other => other != building && other.rect.Cells.Any(building.rect.Contains))).ToList();
        if (unsound.Count > 0)
        {
            EditorDesk.Instance.Complain(
                $"Nothing was exported. These buildings cross areas or overlap: {string.Join(", ", unsound.Select(NameOf))}");
            return;
        }
        var lines = Records.Select(FormattableString (d) => $"{d.building_id},{d.grid_id},{d.size.x},{d.size.y},{(d.repair ? 1 : 0)}");
        EditorDesk.Instance.Export(path_export, RecordFile.Lines("building_id,grid_id,width,height,repair", lines));
    }

    public Building CreateBuilding(BuildingData data)
    {
        var building = BuildingPrefab.Copy(Transform).Get<Building>()!;
        building.SceneObject.Active = true;
        building.SetBuildingData(data);
        building.Label.Content = NameOf(building);
        building_list.Add(building);
        return building;
    }

    /// <summary>Adds a building with the first free id in the middle of the town, and selects it.</summary>
    public void CreateBuilding()
    {
        var freeId = Enumerable.Range(1, building_list.Count + 1).First(id => Records.All(data => data.building_id != id));
        Select(CreateBuilding(new BuildingData { building_id = freeId, size = new Coord(4, 4) }));
    }

    public void DeleteBuilding()
    {
        if (building_trans is not { } building) return;
        Select(null);
        building_list.Remove(building);
        building.SceneObject.DestroyNow();
    }

    public void OnDragStart(Vector3 position) =>
        Select(building_list.Find(building => building.rect.Contains(CityEditorParam.GridCoordinate.FromPosition(position))));

    public void OnDrag(Vector3 position) => building_trans?.Transform.LocalPosition = position;

    /// <summary>A building that is dropped outside the grid goes back to its cell.</summary>
    public void OnDragEnd(Vector3 position)
    {
        var cell = CityEditorParam.GridCoordinate.FromPosition(position);
        building_trans?.SetGridId(IsOnGrid(cell) ? GridCoordinate.GetGridIdByCoords(cell) : building_trans.GetBuildingData().grid_id);
        EditorDesk.Instance.Properties.Refresh();
    }

    protected override void Awake()
    {
        var town = EditorDesk.Instance.Load(TownMapText.FileName, static text => new TownMapText(text), isReplaceable: false);
        _names = town?.BuildingNames ?? [];
        foreach (var data in EditorDesk.Instance.Load(path, Read)?.data_list ?? []) CreateBuilding(data);
        UIRoot!.Require<Button>("new").Clicked += CreateBuilding;
        UIRoot.Require<Button>("delete").Clicked += DeleteBuilding;
    }

    static BuildingDataList Read(string text)
    {
        var saved = RecordFile.Read<BuildingDataList>(text);
        saved.data_list.ForEach(static data => CheckSize(data.size));
        return saved;
    }

    static Coord CheckSize(Coord size) => size is { x: >= 1 and <= GreatestSide, y: >= 1 and <= GreatestSide }
        ? size
        : throw new FormatException($"a building's sides go from 1 to {GreatestSide}");

    static bool IsOnGrid(Coord cell) => CityEditorParam.GetSubAreaIdByGrid(cell) != CityEditorParam.Outside;

    string NameOf(Building building)
    {
        var id = building.GetBuildingData().building_id;
        return _names.TryGetValue(id, out var name) ? $"{id} {name}" : $"{id}";
    }

    void Select(Building? building)
    {
        building_trans = building;
        if (building?.GetBuildingData() is not { } data)
        {
            EditorDesk.Instance.Properties.Show("Click a building");
            return;
        }
        EditorDesk.Instance.Properties.Show("Building",
            Property.Number("Id", () => data.building_id, id =>
            {
                data.building_id = Records.All(other => other.building_id != id)
                    ? id
                    : throw new FormatException($"another building has the id {id}");
                building.Label.Content = NameOf(building);
            }),
            Property.Pair("Cell", () => building.rect.Start,
                cell => building.SetGridId(IsOnGrid(cell)
                    ? GridCoordinate.GetGridIdByCoords(cell)
                    : throw new FormatException("that cell lies outside the grid"))),
            Property.Pair("Size", () => data.size, size => building.SetSize(CheckSize(size))),
            Property.Flag("Repair", () => data.repair, repair => data.repair = repair),
            Property.Colour("Colour", () => data.color, color =>
            {
                data.color = color;
                building.UpdateColor();
            }));
    }
}
