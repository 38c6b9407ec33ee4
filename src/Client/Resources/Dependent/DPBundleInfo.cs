using Engine.Content;

namespace Client.Resources.Dependent;

/// <summary>A bundle that somebody holds, from the first request for it until its last release.</summary>
sealed class DPBundleInfo(ABPackageInfo record)
{
    public enum Stage { Downloading, Opening, Open, Failed }

    bool needDelete;

    public ABPackageInfo Record => record;
    public int abId => record.ABId;
    public Stage State { get; set; }
    public AssetBundle? assetBundle { get; private set; }
    public int refCount { get; private set; } = 1;

    /// <summary>The bundles that this one holds a count on. They are kept here because a reload may change the tables.</summary>
    public DPBundleInfo[] Dependencies { get; set; } = [];

    public bool NeedDelete() => needDelete;

    public void AddRef() => refCount++;

    /// <summary>The last release unloads the bundle.</summary>
    public void DecRef()
    {
        if (--refCount > 0) return;
        var bundle = assetBundle;
        needDelete = true;
        assetBundle = null;
        BundleFile.Unload(bundle);
    }

    /// <summary>Takes the opened bundle, or null if opening it has failed.</summary>
    public void Arrive(AssetBundle? bundle)
    {
        assetBundle = bundle;
        State = bundle != null ? Stage.Open : Stage.Failed;
    }
}
