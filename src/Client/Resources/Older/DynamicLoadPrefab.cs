using Client.Common;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>
/// Sits on an object that waits for a bundle of the package "asset_bundle". It loads from it when it is there, then removes itself.
/// </summary>
sealed class DynamicLoadPrefab : Behaviour
{
    const float Interval = 0.1f;            // seconds

    string m_prefab_path = "";
    string m_prefab_name = "";              // the bundle's file
    Callback<SceneObject>? m_callback;
    Callback<EngineObject?>? m_resource_callback;

    public void SetPrefab(string prefab_path, Callback<SceneObject>? callback)
    {
        m_callback = callback;
        WaitFor(prefab_path, nameof(CheckLoadPrefab));
    }

    public void LoadResource(string prefab_path, Callback<EngineObject?>? callback)
    {
        m_resource_callback = callback;
        WaitFor(prefab_path, nameof(CheckLoadResource));
    }

    public void StopSetPrefab() => CancelCalls();

    public void CheckLoadPrefab()
    {
        var parent = Transform;
        if (EndsWait()) PrefabCtrl.LoadPrefab(parent, m_prefab_path, m_callback);
    }

    public void CheckLoadResource()
    {
        if (EndsWait()) ResourceManager.Load(m_prefab_path, m_resource_callback);
    }

    void WaitFor(string path, string check)
    {
        m_prefab_path = path;
        m_prefab_name = ResourceManager.BundleOf(path);
        CancelCalls(check);
        CallLater(check, Interval, Interval);
    }

    /// <summary>Removes the component before the load runs, so that a callback which throws isn't called again and again.</summary>
    bool EndsWait()
    {
        if (!AssetUpdateManager.IsAssetDownloaded(PrefabCtrl.m_pkg_name, m_prefab_name, false, BundleFile.Urgent)) return false;
        CancelCalls();
        DestroyNow();
        return true;
    }
}
