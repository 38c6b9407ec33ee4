namespace ZorvGame;

/// <summary>An asset, and the templates that use it.</summary>
sealed class Res2Prefab(string assetName)
{
    [Column(0)] public string AssetName = assetName;
    public List<string> AllPrefabs = [];

    public Res2Prefab() : this("") { }
}
