using System.Text;

namespace ZorvGame;

/// <summary>
/// Loads and releases the fight game's resources. Each load that returns a resource needs one UnLoadResource. A callback gets null at once
/// for an unknown resource, and otherwise the resource in a later frame; if the load has failed, IsLoaded is false.
/// </summary>
sealed class ResourceFactory : ServerSingleton<ResourceFactory>
{
    public Resource? LoadResource(ResInfo info, Action<Resource?>? callback) => NewResourceMgr.Instance.LoadResource(info, callback);

    public Resource? LoadResource(string name, Action<Resource?>? callback) =>
        LoadIfKnown(ResInfosResource.GetResInfo(name) is { strUrl: not "" } info ? info : null, callback);

    /// <summary>For the id 0, nothing is loaded and the callback never runs.</summary>
    public Resource? LoadResource(int resId, Action<Resource?>? callback) =>
        resId == 0 ? null : LoadIfKnown(ResInfosResource.GetResInfo(resId), callback);

    /// <param name="atOnce">If false, the resource is kept for five seconds after its last release.</param>
    public void UnLoadResource(Resource? resource, bool atOnce = false)
    {
        if (resource != null) NewResourceMgr.Instance.UnLoadResource(resource, atOnce);
    }

    /// <summary>Unloading the unused assets includes a full garbage collection, which runs beside the frames.</summary>
    public void GC() => BuiltIn.UnloadUnusedLater();

    public override void Destroy() => GC();

    /// <summary>A debug text of the resources in use.</summary>
    public string GetLoadResource() => Describe(NewResourceMgr.Instance.InUse, "  ");

    /// <summary>A debug text of the released resources that are still kept.</summary>
    public string GetUnLoadResource() => Describe(NewResourceMgr.Instance.Released, " ");

    Resource? LoadIfKnown(ResInfo? info, Action<Resource?>? callback)
    {
        if (info != null) return LoadResource(info, callback);
        callback?.Invoke(null);
        return null;
    }

    static string Describe(IReadOnlyCollection<Resource> resources, string gap)
    {
        if (resources.Count == 0) return "";
        var text = new StringBuilder("数量：" + resources.Count);
        foreach (var (n, resource) in resources.Index()) text.Append($"\n{n}.[引用：{resource.m_ref}]{gap}{resource.m_resInfo.strName}");
        return text.Append('\n').ToString();
    }
}
