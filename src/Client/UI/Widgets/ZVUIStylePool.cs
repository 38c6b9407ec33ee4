using System.Numerics;
using Client.UI.Framework;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets;

/// <summary>Keeps ready-made looks of controls, far outside the view, for the tools that build windows from descriptions.</summary>
sealed class ZVUIStylePool : Behaviour
{
    internal const string ObjectName = "StylePool";

    static ZVUIStylePool? s_instance;

    /// <summary>The first item of each list is the style's template; the others are spare copies.</summary>
    readonly Dictionary<string, List<RectTransform>> m_itemTable = [];

    public static bool cacheNewLoadItem { get; set; } = true;

    public static ZVUIStylePool instance
    {
        get
        {
            if (s_instance != null) return s_instance;
            ZVUIManager.root!.Find(ObjectName)?.SceneObject.DestroyNow();
            var element = ZVUIManager.CreateElement<RectTransform>(ZVUIManager.root)!;
            element.Name = ObjectName;
            element.Position = new Vector3(20000, 0, 0);
            element.SiblingIndex = Math.Min(2, ZVUIManager.root.ChildCount - 1);
            s_instance = element.SceneObject.Add<ZVUIStylePool>();
            return s_instance;
        }
    }

    public static void Init(int itemCount) => _ = instance;

    public static string Name2Key(string? name) => name?.Replace('/', '@') ?? "";

    /// <summary>A copy of the style under the parent, or null if there is no such style.</summary>
    public static RectTransform? LoadStyle(string? fileName, RectTransform? parent)
    {
        var key = Name2Key(fileName);
        if (instance.Has(key)) return instance.Pop(key, parent);
        var template = LoadPrefab(fileName, parent);
        if (template != null && cacheNewLoadItem) instance.Prepare(key, template, 1, includeThis: false);
        return template;
    }

    /// <summary>
    /// Always null: the client has no style files. LoadStyle therefore finds only the styles that were added with Prepare.
    /// </summary>
    public static RectTransform? LoadPrefab(string? fileName, RectTransform? parent) => null;

    public static void OnItemReturn(string name, Transform item)
    {
        if (item is RectTransform rect) instance.Push(name, rect);
        else Log.Error("ui", "can not return Transform item to ZVUIStylePool.");
    }

    public bool Has(string key) => m_itemTable.GetValueOrDefault(key) is [_, ..];

    /// <summary>Adds `size` items of a style. With includeThis the item itself is one of them.</summary>
    public void Prepare(string? key, RectTransform? item, int size, bool includeThis)
    {
        if (Fails(string.IsNullOrEmpty(key), "can not prepare pool item by null key")
            || Fails(item == null, "can not prepare null pool item")
            || Fails(size <= 0, "can not prepare 0 size pool item")) return;
        m_itemTable.TryAdd(key!, []);
        for (var i = 0; i < size; i++)
        {
            var added = includeThis && i == 0 ? item! : (RectTransform)item!.SceneObject.Copy(Transform).Transform;
            added.Name = key!;
            Push(key, added);
        }
    }

    public RectTransform? Pop(string? key, RectTransform? parent)
    {
        if (Fails(string.IsNullOrEmpty(key), "can not pop item by null key")
            || Fails(!Has(key!), $"pop item faild, can not find '{key}' cache list")) return null;
        var items = m_itemTable[key!];
        var item = items.Count > 1 ? items[^1] : (RectTransform)items[0].SceneObject.Copy(parent).Transform;
        if (items.Count > 1) items.RemoveAt(items.Count - 1);
        if (item.Parent != parent) item.SetParent(parent);
        item.SceneObject.Active = true;
        return item;
    }

    public void Push(string? key, RectTransform? item)
    {
        if (Fails(string.IsNullOrEmpty(key), "can not push item by null key") || Fails(item == null, "can not push null item")
            || Fails(!m_itemTable.ContainsKey(key!), $"push item faild, can not find '{key}' cache list")) return;
        if (item!.Parent != Transform) item.SetParent(Transform);
        item.LocalPosition = default;
        m_itemTable[key!].Add(item);
    }

    static bool Fails(bool fails, string error)
    {
        if (fails) Log.Error("ui", "[ZVUIPool] " + error);
        return fails;
    }
}
