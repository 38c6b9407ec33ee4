using Client.Resources;
using Engine;
using Engine.Content;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>Holds the dependencies that NewResourceMgr.ABManifest names. Those of the bundle tables belong to DPResMgr.</summary>
sealed class DPResourceMgr : ServerSingleton<DPResourceMgr>
{
    /// <summary>A bundle with this in its name holds fonts that replace the panels' own.</summary>
    const string FontBundleMark = "youyuan";

    readonly Dictionary<string, DPResource> m_mapResource = [];

    public DPResource? GetResource(string name) => m_mapResource.GetValueOrDefault(name);

    /// <summary>Takes ownership of the bundle, with a reference count of 1.</summary>
    public void Add(string name, AssetBundle? bundle)
    {
        if (!m_mapResource.TryAdd(name, new DPResource(bundle))) Log.Error("fight", "添加依赖资源重复错误：" + name);
        else if (name.Contains(FontBundleMark) && UIStaticResHandler.Inst is { } panels)
            bundle?.LoadAll<Font>().ForEach(panels.ReplaceAllSameFonts);
    }

    /// <summary>Releases one reference. The last release unloads the bundle.</summary>
    public void Remove(string name)
    {
        if (GetResource(name) is not { } held || held.SubRef() != 0) return;
        m_mapResource.Remove(name);
        if (held.m_assertBundle == null) Log.Error("fight", "移除依赖资源错误：" + name);
        BundleFile.Unload(held.m_assertBundle);
    }
}
