namespace ZorvGame;

/// <summary>Which dependency-packed bundle holds a resource.</summary>
sealed class Res2ABData
{
    [Column(0)] public string assetName = "";           // "fightgame/" and the resource's url
    [Column(1)] public int AssetType;
    [Column(2)] public int ABId;
}
