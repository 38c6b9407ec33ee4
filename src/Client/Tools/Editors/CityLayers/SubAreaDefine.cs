using Engine;
using Engine.Objects;

namespace Client.Tools.Editors.CityLayers;

/// <summary>The palette of areas. The id 0 means "none": painting with it erases.</summary>
sealed class SubAreaDefine : Behaviour
{
    /// <summary>The fog's mask holds an area's id in one byte.</summary>
    const int GreatestId = byte.MaxValue;

    readonly List<int> valid_sub_area_id_list = [];
    Dictionary<int, Color> sub_area_id_2_color = [];

    /// <summary>Raised for each id whose colour has changed.</summary>
    public event Action<int>? EventSubAreaConfigChanged;

    /// <summary>Raised when ids were added or removed.</summary>
    public event Action? EventSubAreaConfigSetChanged;

    public static SubAreaDefine Instance { get; private set; } = null!;

    [Setting] public SubAreaConfig[] config_list { get; set; } = [];

    /// <summary>Throws a FormatException unless the ids can be a palette's.</summary>
    public static void CheckIds(IReadOnlyCollection<int> ids)
    {
        if (ids.Distinct().Count() < ids.Count) throw new FormatException("an area's id is there twice");
        if (!ids.Contains(0) || ids.Any(static id => id is < 0 or > GreatestId))
            throw new FormatException($"the areas' ids go from 0 to {GreatestId}, and 0 must be among them");
    }

    public Color GetColor(int sub_area_id) => sub_area_id_2_color.GetValueOrDefault(sub_area_id, Color.Black);

    public bool IsSubAreaIdValid(int sub_area_id) => sub_area_id_2_color.ContainsKey(sub_area_id);

    /// <summary>In ascending order. The list is kept up to date.</summary>
    public List<int> GetValidSubAreaIdList() => valid_sub_area_id_list;

    /// <summary>Takes over the changes to config_list, and tells the listeners.</summary>
    public void OnListChanged()
    {
        var before = sub_area_id_2_color;
        UpdateAreaId2Color();
        if (!before.Keys.ToHashSet().SetEquals(valid_sub_area_id_list))
        {
            if (!IsSubAreaIdValid(CityEditorParam.sub_area_id)) ChooseFirst();
            EventSubAreaConfigSetChanged?.Invoke();
        }
        foreach (var (id, color) in sub_area_id_2_color)
            if (before.GetValueOrDefault(id, color) != color) EventSubAreaConfigChanged?.Invoke(id);
    }

    public void ShowProperties() => EditorDesk.Instance.Properties.Show("Areas (0 erases)",
    [
        new Property("Ids", () => string.Join(", ", valid_sub_area_id_list), text => SetIds(RecordFile.Numbers(text))),
        .. config_list.Where(static entry => entry.sub_area_id != 0)
            .Select(static entry => Property.Colour($"Colour {entry.sub_area_id}", () => entry.color, color =>
        {
            entry.color = color;
            SubAreaConfig.OnValueChanged();
        })),
    ]);

    protected override void Awake()
    {
        Instance = this;
        UpdateAreaId2Color();
        ChooseFirst();
    }

    void ChooseFirst() => CityEditorParam.SetSubAreaId(valid_sub_area_id_list.Find(static id => id > 0));

    void UpdateAreaId2Color()
    {
        CheckIds([.. config_list.Select(static entry => entry.sub_area_id)]);
        sub_area_id_2_color = config_list.ToDictionary(static entry => entry.sub_area_id, static entry => entry.color);
        valid_sub_area_id_list.Clear();
        valid_sub_area_id_list.AddRange(sub_area_id_2_color.Keys.Order());
    }

    void SetIds(int[] ids)
    {
        CheckIds(ids);
        config_list = [.. ids.Order()
            .Select(id => new SubAreaConfig { sub_area_id = id, color = sub_area_id_2_color.GetValueOrDefault(id, Color.White) })];
        SubAreaConfig.OnValueChanged();
        ShowProperties();
    }
}
