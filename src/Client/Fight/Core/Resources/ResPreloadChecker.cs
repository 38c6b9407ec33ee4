using Client.Common.Containers;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// A debug aid: put into a scene, it collects the resources that were loaded only after a battle's scene,
/// and so are missing from its preloads.
/// </summary>
sealed class ResPreloadChecker : Behaviour
{
    static ResPreloadChecker? Instance;

    readonly OrderedDictionary<string, HashSet<int>> allTypeResIDs = [];

    public static ResPreloadChecker? GetInstance() => Instance.OrNull();

    protected override void Awake() => Instance = this;

    public void StatisticResId(int resId)
    {
        if (!ResInfosResource.GetResInfoDict().TryGetValue(resId, out var info)) return;
        AddId2Dic(info.iType switch
        {
            ResType.EffectResource or ResType.IconResource => ResType.EffectResource,
            ResType.SoundResource => ResType.SoundResource,
            _ => "未分类资源",
        }, resId);
    }

    public void AddId2Dic(string category, int resId) => allTypeResIDs.GetOrCreate(category).Add(resId);

    /// <summary>Writes a line for each category, in the form that the scene table's preload columns take.</summary>
    public void DisplayAllResInfo()
    {
        foreach (var (category, ids) in allTypeResIDs) Debuger.LogError("预加载资源:", $"类型:{category} 列表:{ids.ToArrayString(";")};");
    }
}
