using System.Globalization;
using System.Numerics;
using Client.UI.Facade;
using Engine.Objects;
using Engine.UI.Controls;

namespace Client.Tools.Editors.CityLayers;

/// <summary>The layer of gems. A click selects a hexagon, whose record the property panel then edits.</summary>
sealed class CityHexGemEditor : CityHexEditorBase
{
    /// <summary>Everything; only the order numbers; only the backgrounds. The menu shows these names.</summary>
    public enum CityHexGemDisplayMode { 正常, 顺序, 仅虫毯 }

    /// <summary>What a label shows: the hexagon's id, or its record's order.</summary>
    public enum CityHexGemPosTextMode { Coords, Order }

    /// <summary>The saved layer.</summary>
    public sealed record HexGemDataList
    {
        public required List<HexGemData> DataList { get; init; }
    }

    public const string path = Folder + "HexGemData.json", path_export = ExportFolder + "宝石数据.csv";

    readonly SortedDictionary<int, HexGemData> mPosGemDataDic = [];

    // By the hexagon's id. One without a gem or background has no object.
    readonly Dictionary<int, SceneObject> mPosGemTransDic = [], mPosGemBgTransDic = [];

    HexGemData? hex_gem_data;
    Toggle mToggleCoordsActive = null!;
    CityHexGemDisplayMode displayMode;
    CityHexGemPosTextMode textMode;

    [Setting] public Dropdown DisplayDropdown { get; set; } = null!;
    [Setting] public CellLabels gridCanvas { get; set; } = null!;

    /// <summary>Marks the selected hexagon.</summary>
    [Setting] public SceneObject HexGemSelected { get; set; } = null!;

    /// <summary>The gems' templates, for the types from 0, and the backgrounds', for the ids from 1.</summary>
    [Setting] public SceneObject[] GemTemplates { get; set; } = [];
    [Setting] public SceneObject[] BackgroundTemplates { get; set; } = [];

    public override (string Name, string Text) SavedFile
    {
        get
        {
            UpdateHexGemSubAreaId();
            return (path,
                RecordFile.Write(new HexGemDataList { DataList = [.. mPosGemDataDic.Values.Where(static data => data.IsEdited())] }));
        }
    }

    public override CityEditorLayer GetLayer() => CityEditorLayer.宝石层;

    public override void OnClickExport() =>
        EditorDesk.Instance.Export(path_export, RecordFile.Lines("SubAreaID,HexPos,GemGroupID,Order,Type,BgID,Rely",
        mPosGemDataDic.Values.Where(static data => data.IsValid())
            .Select(FormattableString (d) => $"{d.SubAreaID},{d.HexPos},{d.GemGroupID},{d.Order},{d.Type},{d.BgID},{d.Rely}")));

    public override void OnSubAreaSelect() => UpdateHexGemActiveWithFocusSubAreaId();

    public override void OnFocusSubAreaChanged() => UpdateHexGemActiveWithFocusSubAreaId();

    public override void SetSelected(bool selected)
    {
        SceneObject.Active = selected;
        if (!selected) return;
        UpdateHexGemSubAreaId();
        Select(hex_gem_data);
        UpdateHexGemActiveWithFocusSubAreaId();
    }

    public void SetDisplayMode(CityHexGemDisplayMode mode)
    {
        displayMode = mode;
        if (mode != CityHexGemDisplayMode.仅虫毯)
            SetTextMode(mode == CityHexGemDisplayMode.顺序 ? CityHexGemPosTextMode.Order : CityHexGemPosTextMode.Coords);
        UpdateHexGemActiveWithFocusSubAreaId();
        mToggleCoordsActive.Checked = mode != CityHexGemDisplayMode.仅虫毯;
    }

    public void SetTextMode(CityHexGemPosTextMode mode)
    {
        textMode = mode;
        foreach (var data in mPosGemDataDic.Values) UpdateLabel(data);
    }

    protected override void Awake()
    {
        mToggleCoordsActive = UIRoot!.Require<Toggle>("ToggleCoords");
        mToggleCoordsActive.ValueChanged = b => gridCanvas.SceneObject.Active = b;
        DisplayDropdown.Options = [.. Enum.GetNames<CityHexGemDisplayMode>()];
        DisplayDropdown.ValueChanged = item_index => SetDisplayMode((CityHexGemDisplayMode)item_index);
        DisplayDropdown.RefreshShownValue();
        InitAllGem(CityEditorParam.hex_width, CityEditorParam.hex_height,
            EditorDesk.Instance.Load(path, RecordFile.Read<HexGemDataList>)?.DataList);
        SetDisplayMode(CityHexGemDisplayMode.正常);
    }

    protected override void HandleInput(Coord hex)
    {
        if (CityEditorParam.GetSubAreaIdByHex(hex) == CityEditorParam.Outside) return;
        var data = mPosGemDataDic[HexCoordinate.GetHexIdByCoords(hex)];
        if (!ReferenceEquals(data, hex_gem_data) && CityEditorParam.IsInFocus(data.SubAreaID)) Select(data);
    }

    void InitAllGem(int width, int height, List<HexGemData>? dataList)
    {
        foreach (var data in dataList ?? []) UpdateHexGem(data);
        foreach (var id in CellRange.Centred(width, height).Cells.Select(HexCoordinate.GetHexIdByCoords))
            if (!mPosGemDataDic.ContainsKey(id)) UpdateHexGem(HexGemData.Empty(id));
        UpdateHexGemSubAreaId();
    }

    void Select(HexGemData? data)
    {
        hex_gem_data?.Dispose();
        hex_gem_data = data;
        HexGemSelected.Active = data != null;
        if (data == null)
        {
            EditorDesk.Instance.Properties.Show("Click a hexagon");
            return;
        }
        data.OnTypeChangedHandler = () => UpdateHexGemUI(data);
        data.OnBGChangedHandler = () => UpdateHexGemBG(data);
        HexGemSelected.Transform.LocalPosition = PlaceOf(data);
        EditorDesk.Instance.Properties.Show($"Hexagon {data.HexPos}",
            Property.Number(nameof(data.Type), () => data.Type, type =>
            {
                data.Type = Known(type, HexGemData.NoGem, GemTemplates);
                data.OnTypeChanged();
            }),
            Property.Number(nameof(data.BgID), () => data.BgID, id =>
            {
                data.BgID = Known(id, HexGemData.NoBackground, BackgroundTemplates);
                data.OnBGChanged();
            }),
            Property.Number(nameof(data.Order), () => data.Order, order =>
            {
                data.Order = order;
                UpdateLabel(data);
            }),
            Property.Number(nameof(data.GemGroupID), () => data.GemGroupID, group => data.GemGroupID = group),
            Property.Number(nameof(data.Rely), () => data.Rely, rely => data.Rely = rely));
    }

    /// <summary>
    /// Returns the number if it is `none` or a template's, and otherwise throws. The templates are numbered from `none` + 1.
    /// </summary>
    static int Known(int number, int none, SceneObject[] templates) => number >= none && number <= none + templates.Length
        ? number
        : throw new FormatException(
            $"{none} is nothing, " + string.Join(", ", templates.Select((template, i) => $"{none + 1 + i} {template.Name}")));

    static Vector3 PlaceOf(HexGemData data) => CityEditorParam.HexCoordinate.GetPosition(data.HexPos);

    void UpdateHexGem(HexGemData data)
    {
        mPosGemDataDic[data.HexPos] = data;
        UpdateHexGemUI(data);
        UpdateHexGemBG(data);
    }

    void UpdateHexGemUI(HexGemData data) => Replace(mPosGemTransDic, data, GemTemplates.ElementAtOrDefault(data.Type));

    void UpdateHexGemBG(HexGemData data) => Replace(mPosGemBgTransDic, data, BackgroundTemplates.ElementAtOrDefault(data.BgID - 1));

    void Replace(Dictionary<int, SceneObject> objects, HexGemData data, SceneObject? template)
    {
        if (objects.Remove(data.HexPos, out var old)) old.Destroy();
        if (template == null) return;
        var made = template.Copy(Transform);
        made.Name = ZVUINew.SetParams(template.Name, [data.HexPos]);
        made.Transform.LocalPosition = PlaceOf(data);
        objects[data.HexPos] = made;
        UpdateHexGemActive(data);
    }

    void UpdateLabel(HexGemData data) =>
        gridCanvas.Set(data.HexPos, PlaceOf(data),
            (textMode == CityHexGemPosTextMode.Order ? data.Order : data.HexPos).ToString(CultureInfo.InvariantCulture));

    void UpdateHexGemSubAreaId()
    {
        foreach (var data in mPosGemDataDic.Values) data.SubAreaID = CityEditorParam.GetSubAreaIdByHexId(data.HexPos);
    }

    void UpdateHexGemActiveWithFocusSubAreaId()
    {
        foreach (var data in mPosGemDataDic.Values) UpdateHexGemActive(data);
        if (hex_gem_data != null && CityEditorParam.layer == GetLayer() && !CityEditorParam.IsInFocus(hex_gem_data.SubAreaID)) Select(null);
    }

    void UpdateHexGemActive(HexGemData data)
    {
        var isInFocus = CityEditorParam.IsInFocus(data.SubAreaID);
        mPosGemTransDic.GetValueOrDefault(data.HexPos)?.Active = isInFocus && displayMode == CityHexGemDisplayMode.正常;
        mPosGemBgTransDic.GetValueOrDefault(data.HexPos)?.Active = isInFocus && displayMode != CityHexGemDisplayMode.顺序;
        gridCanvas[data.HexPos]?.SceneObject.Active = isInFocus;
    }
}
