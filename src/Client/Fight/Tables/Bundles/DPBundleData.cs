namespace ZorvGame;

sealed class DPBundleData
{
    [Column(0)] public string AssetName = "";
    [Column(1)] public string AssetPath = "";
    [Column(2)] public int AssetStatus;
    [Column(3)] public DateTime Date;
    [Column(4)] public int BundleRefCount;
    [Column(5, Cell.Semicolons)] public int[] AllDPBundles = [];

    /// <summary>Forgets all but the path. Without a name the row is no longer saved.</summary>
    public void SetDirty()
    {
        AssetName = "";
        AssetStatus = 0;
        Date = default;
        BundleRefCount = 0;
        AllDPBundles = [];
    }
}
