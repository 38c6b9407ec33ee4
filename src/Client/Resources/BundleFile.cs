using Engine.Content;
using ZorvGame;

namespace Client.Resources;

/// <summary>What all loaders of bundles share.</summary>
static class BundleFile
{
    /// <summary>The download priority of a file that is needed now.</summary>
    public const int Urgent = (int)PRE_DOWNLOAD_ORDER.NORMAL_DOWNLOAD;

    /// <summary>The name of a bundle's file in its package: "ui/view/login" gives "ui%view%login.assetbundle".</summary>
    public static string NameOf(string path) => path.Replace('/', '%') + AssetBundle.Ending;

    /// <summary>
    /// The download priority of a file that is needed now, but that the game can do without, such as a sound. Nobody is told when it fails.
    /// </summary>
    public const int Wished = Urgent - 1;

    /// <summary>Announces the unloading on the fight game's event bus, then unloads the bundle, by default with its assets.</summary>
    public static void Unload(AssetBundle? bundle, bool withObjects = true)
    {
        if (bundle == null) return;
        try
        {
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.AssetBundle_Unload, bundle);
        }
        finally
        {
            bundle.Unload(withObjects);
        }
    }
}
