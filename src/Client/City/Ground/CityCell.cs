using Engine.Objects;

namespace Client.City.Ground;

/// <summary>Offers CityCellMgr as a component.</summary>
sealed class CityCell : Behaviour
{
    /// <summary>The component that was created last.</summary>
    public static CityCell? Instatnce { get; private set; }

    protected override void Awake() => Instatnce = this;

    public void Init(int xSize, int ySize) => CityCellMgr.Instatnce.Init(xSize, ySize);

    public void UpdateEditCell(bool can_merge, Dictionary<int, bool>? valid_dict, Dictionary<int, bool>? invalid_dict) =>
        CityCellMgr.Instatnce.UpdateEditCell(can_merge, valid_dict, invalid_dict);

    public int GetGridIdByCoord(int x, int z) => CityCellMgr.Instatnce.GetGridIdByCoord(x, z);
}
