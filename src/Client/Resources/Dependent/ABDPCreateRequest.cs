using Engine.Content;

namespace Client.Resources.Dependent;

/// <summary>
/// One load of a bundle and its dependencies. Whether it succeeds or not, its owner must release it with UnLoadInFightGame.
/// </summary>
sealed class ABDPCreateRequest
{
    readonly ABPackageInfo packageInfo;

    /// <summary>Starts the load.</summary>
    public ABDPCreateRequest(ABPackageInfo record, bool is_syn)
    {
        packageInfo = record;
        DPResMgr.GetInstance().StartABDPRequest(this, is_syn);
    }

    /// <summary>Also true when the load has failed.</summary>
    public bool isDone() => DPResMgr.GetInstance().isABDPRequestDone(this);

    /// <summary>Null, with an error, if the bundle or one of its dependencies couldn't be opened.</summary>
    public AssetBundle? GetAssetBundle() => DPResMgr.GetInstance().GetABDPRequestAssetBundle(this);

    public ABPackageInfo GetPackageInfo() => packageInfo;
}
