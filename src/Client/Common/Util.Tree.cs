using System.Collections;
using Client.Diagnostics;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Scenes;

namespace Client.Common;

/// <summary>Helpers that create, activate and search trees of scene objects. Main thread only.</summary>
static partial class Util
{
    /// <summary>The queue shared by all breadth-first searches, so they must not be nested.</summary>
    static readonly Queue<Transform> m_queue_tran = new();

    static SceneObject? ui_root;

    /// <summary>The root object of the older widget set.</summary>
    public static SceneObject? UI_root
    {
        get
        {
            if (ui_root == null) ui_root = Scene.Find("UI_root");
            return ui_root;
        }
    }

    // ---- new children

    public static SceneObject AddChild(SceneObject? parent) => AddChild(parent, "object");

    static SceneObject AddChild(SceneObject? parent, string name) =>
        parent == null ? new SceneObject(name) : new SceneObject(name, parent.Transform) { Layer = parent.Layer };

    /// <summary>Adds a copy of the template, with all its objects active and on the parent's layer.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template)
    {
        if (template == null || parent == null) return template?.Copy();
        var child = template.Copy(parent.Transform);
        child.Transform.ResetLocal();
        SetLayer(child, parent.Layer);
        Activate(child.Transform);
        return child;
    }

    public static T AddChild<T>(SceneObject? parent) where T : Component, new() => AddChild(parent, GetName<T>()).Add<T>();

    /// <summary>A default object name for a type: its full name without a leading "UI", or the short name for engine types.</summary>
    public static string GetName<T>()
    {
        var name = typeof(T).FullName!;
        if (name.StartsWith("UI", StringComparison.Ordinal)) return name[2..];
        return typeof(T).Assembly == typeof(SceneObject).Assembly ? typeof(T).Name : name;
    }

    // ---- activation

    /// <summary>Activates the object and all its descendants.</summary>
    public static void Activate(Transform at)
    {
        at.SceneObject.Active = true;
        for (var i = 0; i < at.ChildCount; i++) Activate(at.Child(i));
    }

    /// <summary>Deactivates only this object. Its descendants keep their own Active flags.</summary>
    public static void Deactivate(Transform at) => at.SceneObject.Active = false;

    /// <summary>True activates the object and all its descendants. False deactivates only the object itself.</summary>
    public static void SetActive(SceneObject? go, bool state)
    {
        if (go == null) Debuger.LogError("[SetActive go null].");
        else if (state) Activate(go.Transform);
        else Deactivate(go.Transform);
    }

    public static void SetActive(Transform? go, bool state) => SetActive(go.OrNull()?.SceneObject, state);

    public static void SetActiveChildren(SceneObject go, bool state)
    {
        for (var i = 0; i < go.Transform.ChildCount; i++) SetActive(go.Transform.Child(i), state);
    }

    public static void SetActiveSelf(SceneObject go, bool state) => go.Active = state;

    public static void SetActiveSelf(Transform? trans, bool state)
    {
        if (trans != null) trans.SceneObject.Active = state;
    }

    public static bool GetActive(SceneObject? go) => go != null && go.ActiveInHierarchy;

    // ---- layers and relations

    /// <summary>Sets the layer of the object and all its descendants.</summary>
    public static void SetLayer(SceneObject go, int layer)
    {
        go.Layer = layer;
        for (var i = 0; i < go.Transform.ChildCount; i++) SetLayer(go.Transform.Child(i).SceneObject, layer);
    }

    /// <summary>How many objects the tree has, the root included.</summary>
    public static int GetChildCount(Transform? root)
    {
        if (root == null) return 0;
        var count = 1;
        for (var i = 0; i < root.ChildCount; i++) count += GetChildCount(root.Child(i));
        return count;
    }

    /// <summary>Whether child is a descendant of parent, or parent itself.</summary>
    public static bool IsChild(Transform? parent, Transform? child) => parent != null && child != null && child.IsBelow(parent);

    /// <summary>The path from the root, in quotes.</summary>
    public static string GetHierarchy(SceneObject obj) => $"\"{obj.Path}\"";

    public static Camera? FindCameraForLayer(int layer) => Array.Find(FindActive<Camera>(), c => (c.CullingMask & 1 << layer) != 0);

    // ---- search by name

    /// <summary>Finds the object of this name that is nearest to the root (breadth first). The root itself can match.</summary>
    public static Transform? GetTrans(Transform? parentTrans, string name)
    {
        if (!Begin(parentTrans, name)) return null;
        while (Next(out var at))
            if (at.SceneObject.Name == name) return at;
        return null;
    }

    /// <summary>Finds all objects whose names contain the text, breadth first.</summary>
    public static List<Transform>? GetAllTransContains(Transform? parentTrans, string name)
    {
        if (!Begin(parentTrans, name)) return null;
        var found = new List<Transform>();
        while (Next(out var at))
            if (at.SceneObject.Name.Contains(name, StringComparison.Ordinal)) found.Add(at);
        return found;
    }

    /// <summary>
    /// Searches the tree for the keys of needName. Each one found is removed from it and added to res_hash with its transform.
    /// Both may be a Hashtable or a script's plain table.
    /// </summary>
    public static void GetAllNeedTrans(Transform trans, object needName, object res_hash)
    {
        // A script's table may run functions of its own when it is read or written, so it isn't touched during the search.
        var names = needName as LuaTable;
        var results = res_hash as LuaTable;
        var given = names?.ToPairs<object, object?>() ?? [];
        var wanted = names == null ? (Hashtable)needName : new Hashtable(new Dictionary<object, object?>(given));
        var found = results == null ? (Hashtable)res_hash : [];
        FindNeeded(trans, wanted, found);
        foreach (var (name, _) in given)
            if (!wanted.ContainsKey(name)) names!.Set<object?>(name, null);
        if (results == null) return;
        foreach (DictionaryEntry pair in found) results.Set(pair.Key, pair.Value);
    }

    static void FindNeeded(Transform trans, Hashtable needName, Hashtable res_hash)
    {
        Begin(trans, "");
        while (Next(out var at))
        {
            var name = at.SceneObject.Name;
            if (!needName.ContainsKey(name)) continue;
            needName.Remove(name);
            res_hash.Add(name, at);
        }
    }

    /// <summary>Finds all these names in one pass, level by level, and puts the first object of each into the results.</summary>
    public static void GetAllTrans(Transform? parentTrans, string[] names, object res_hash)
    {
        if (parentTrans == null) return;
        var wanted = new Hashtable();
        foreach (var name in names) wanted[name] = true;
        GetAllNeedTrans(parentTrans, wanted, res_hash);
    }

    static bool Begin(Transform? root, string name)
    {
        m_queue_tran.Clear();
        if (root == null) Debuger.LogError("[GetTrans error.]: " + name);
        else m_queue_tran.Enqueue(root);
        return root != null;
    }

    static bool Next(out Transform at)
    {
        if (!m_queue_tran.TryDequeue(out at!)) return false;
        for (var i = 0; i < at.ChildCount; i++) m_queue_tran.Enqueue(at.Child(i));
        return true;
    }

    /// <summary>Finds all descendants of this name, depth first. It doesn't search inside a match.</summary>
    public static List<Transform> GetAllTrans(Transform root, string tran_name)
    {
        var found = new List<Transform>();
        AddAllTrans(root, tran_name, found);
        return found;
    }

    static void AddAllTrans(Transform root, string name, List<Transform> found)
    {
        for (var i = 0; i < root.ChildCount; i++)
        {
            var child = root.Child(i);
            if (child.SceneObject.Name == name) found.Add(child);
            else AddAllTrans(child, name, found);
        }
    }

    /// <summary>Whether the tree contains an object with any of these names.</summary>
    public static bool IsInExcludeList(List<string> exclude_names, Transform trans)
    {
        foreach (var name in exclude_names)
            if (GetTrans(trans, name) != null) return true;
        return false;
    }

    // ---- search by class

    public static T[] FindActive<T>() where T : class
    {
        var found = new List<T>();
        Scene.GetAll(found);
        return [.. found];
    }

    public static T? FindInParents<T>(SceneObject go) where T : class => go.GetAbove<T>(activeOnly: false);

    /// <summary>Finds a component on the object, or else among the active descendants of each ancestor, nearest first.</summary>
    public static T? FindInBrother<T>(SceneObject go) where T : class
    {
        var found = go.Get<T>();
        for (var at = go.Transform.Parent; found == null && at != null; at = at.Parent) found = at.SceneObject.GetBelow<T>();
        return found;
    }

    /// <summary>Finds the first component in the tree, including inactive objects.</summary>
    public static T? GetOneWidget<T>(Transform? go) where T : class
    {
        if (go != null) return go.SceneObject.GetBelow<T>(activeOnly: false);
        Debuger.LogError("Get one Widget trans null!!");
        return null;
    }

    /// <summary>Adds the first such component of each object in the tree to the list, including inactive objects.</summary>
    public static void GetAllWidget<T>(Transform go, List<T> res_list) where T : class
    {
        if (go.Get<T>() is { } own) res_list.Add(own);
        for (var i = 0; i < go.ChildCount; i++) GetAllWidget(go.Child(i), res_list);
    }
}
