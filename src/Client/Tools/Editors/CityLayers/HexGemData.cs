using System.Text.Json.Serialization;

namespace Client.Tools.Editors.CityLayers;

/// <summary>What stands on one hexagon: a gem, such as a tree, and a background, such as a patch of flowers.</summary>
sealed record HexGemData
{
    public const int NoGem = -1, NoBackground = 0;

    public int SubAreaID { get; set; }

    /// <summary>The hexagon's id.</summary>
    public int HexPos { get; init; }

    public int GemGroupID { get; set; }
    public int Order { get; set; } = 1;
    public int Type { get; set; } = NoGem;
    public int BgID { get; set; } = NoBackground;

    /// <summary>Only kept and exported.</summary>
    public int Rely { get; set; }

    // These two are set while the record is selected.
    [JsonIgnore] public Action? OnTypeChangedHandler { get; set; }
    [JsonIgnore] public Action? OnBGChangedHandler { get; set; }

    /// <summary>The record of a hexagon that nobody has edited.</summary>
    public static HexGemData Empty(int hexId) => new() { HexPos = hexId, GemGroupID = hexId };

    public void OnTypeChanged() => OnTypeChangedHandler?.Invoke();

    public void OnBGChanged() => OnBGChangedHandler?.Invoke();

    /// <summary>Whether the record is exported.</summary>
    public bool IsValid() => CityEditorParam.IsSubAreaIdValid(SubAreaID) && (Type != NoGem || BgID != NoBackground);

    /// <summary>Whether the record is saved.</summary>
    public bool IsEdited() => (GemGroupID, Order, Type, BgID, Rely) != (HexPos, 1, NoGem, NoBackground, 0);

    public void Dispose()
    {
        OnTypeChangedHandler = null;
        OnBGChangedHandler = null;
    }
}
