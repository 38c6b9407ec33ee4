using System.Globalization;
using Engine.Objects;
using Engine.UI.Controls;

namespace Client.Tools.Editors.CityLayers;

/// <summary>
/// The city editor's menu. It switches between the layers, and passes the area, the focus, Save and Export on to their editors.
/// </summary>
sealed class CityEditorBaseMenu : Behaviour
{
    CityEditorBase? current_editor;

    [Setting] public Dropdown sub_area_id_dropdown { get; set; } = null!;
    [Setting] public Dropdown layer_dropdown { get; set; } = null!;
    [Setting] public Toggle focus_sub_area { get; set; } = null!;
    [Setting] public Button button_save { get; set; } = null!;
    [Setting] public Button button_export { get; set; } = null!;
    [Setting] public CityEditorBase[] editors { get; set; } = [];

    static List<int> valid_sub_area_id_list => SubAreaDefine.Instance.GetValidSubAreaIdList();

    public void SetLayer(CityEditorLayer layer)
    {
        CityEditorParam.SetLayer(layer);
        if (current_editor != null) CityEditorInput.Instance.Unregister(current_editor.GetInputHandle());
        foreach (var editor in editors)
        {
            var matches = editor.GetLayer() == layer;
            if (matches)
            {
                current_editor = editor;
                CityEditorInput.Instance.Register(editor.GetInputHandle());
            }
            editor.SetSelected(matches);
            editor.UIRoot?.SceneObject.Active = matches;
        }
    }

    public void LayerSelect(int item_index) => SetLayer((CityEditorLayer)item_index);

    public void SubAreaSelect(int item_index)
    {
        CityEditorParam.SetSubAreaId(valid_sub_area_id_list[item_index]);
        foreach (var editor in editors) editor.OnSubAreaSelect();
    }

    public void FocusSubAreaChanged(bool b)
    {
        CityEditorParam.focus_sub_area = b;
        foreach (var editor in editors) editor.OnFocusSubAreaChanged();
    }

    public void ClickSave() => current_editor!.OnClickSave(editors);

    public void ClickExport() => current_editor!.OnClickExport();

    protected override void FirstStep()
    {
        ListSubAreas();
        SubAreaDefine.Instance.EventSubAreaConfigSetChanged += ListSubAreas;
        sub_area_id_dropdown.ValueChanged = SubAreaSelect;
        focus_sub_area.Checked = CityEditorParam.focus_sub_area;
        focus_sub_area.ValueChanged = FocusSubAreaChanged;
        layer_dropdown.Options = [.. Enum.GetNames<CityEditorLayer>()];
        layer_dropdown.ValueChanged = LayerSelect;
        layer_dropdown.RefreshShownValue();
        SetLayer(CityEditorLayer.分区层);
        button_save.Clicked += ClickSave;
        button_export.Clicked += ClickExport;
    }

    void ListSubAreas()
    {
        sub_area_id_dropdown.Options = valid_sub_area_id_list.ConvertAll(static id => id.ToString(CultureInfo.InvariantCulture));
        sub_area_id_dropdown.Value = valid_sub_area_id_list.IndexOf(CityEditorParam.sub_area_id);
    }
}
