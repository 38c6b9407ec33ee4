using Engine;

namespace Client.Tools.Editors.CityLayers;

/// <summary>One entry of the areas' palette.</summary>
sealed class SubAreaConfig
{
    public int sub_area_id { get; set; }
    public Color color { get; set; }

    /// <summary>The property panel calls this after an edit.</summary>
    public static void OnValueChanged() => SubAreaDefine.Instance.OnListChanged();
}
