using System.Collections;
using System.Numerics;
using Client.Diagnostics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;

namespace Client.Common;

/// <summary>Trees of scene objects: making, switching and finding. Main thread only.</summary>
static partial class Util
{
    /// <summary>For all searches level by level: none may start another one while it runs.</summary>
    static readonly Queue<Transform> m_queue_tran = new();

    static SceneObject? ui_root;

    /// <summary>The older widgets' root.</summary>
    public static SceneObject? UI_root => ui_root == null ? ui_root = Scene.Find("UI_root") : ui_root;

    // ---- new children

    public static SceneObject AddChild(SceneObject? parent) => AddChild(parent, "object");

    static SceneObject AddChild(SceneObject? parent, string name) =>
        parent == null ? new SceneObject(name) : new SceneObject(name, parent.Transform) { Layer = parent.Layer };

    /// <summary>A copy of the template, all of it active and on the parent's layer.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template)
    {
        if (template == null || parent == null) return template?.Copy();
        var child = template.Copy(parent.Transform);
        (child.Transform.LocalPosition, child.Transform.LocalRotation, child.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        SetLayer(child, parent.Layer);
        Activate(child.Transform);
        return child;
    }

    public static T AddChild<T>(SceneObject? parent) where T : Component, new() => AddChild(parent, GetName<T>()).Add<T>();

    /// <summary>"UIPanel" is Panel; of the engine's classes it is the name alone.</summary>
    public static string GetName<T>()
    {
        var name = typeof(T).FullName!;
        if (name.StartsWith("UI", StringComparison.Ordinal)) return name[2..];
        return typeof(T).Assembly == typeof(SceneObject).Assembly ? typeof(T).Name : name;
    }

    // ---- switches

    /// <summary>With all below it.</summary>
    public static void Activate(Transform at)
    {
        at.SceneObject.Active = true;
        for (var i = 0; i < at.ChildCount; i++) Activate(at.Child(i));
    }

    /// <summary>Those below keep their own switches.</summary>
    public static void Deactivate(Transform at) => at.SceneObject.Active = false;

    /// <summary>On goes for all below, too; off doesn't.</summary>
    public static void SetActive(SceneObject? go, bool state)
    {
        if (go == null) Debuger.LogError("[SetActive go null].");
        else if (state) Activate(go.Transform);
        else Deactivate(go.Transform);
    }

    public static void SetActive(Transform? go, bool state) => SetActive(go == null ? null : go.SceneObject, state);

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

    /// <summary>With all below it.</summary>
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

    /// <summary>Everything counts as its own child.</summary>
    public static bool IsChild(Transform? parent, Transform? child) => parent != null && child != null && child.IsBelow(parent);

    /// <summary>The path from the root, in quotes.</summary>
    public static string GetHierarchy(SceneObject obj) => $"\"{obj.Path}\"";

    public static Camera? FindCameraForLayer(int layer) => Array.Find(FindActive<Camera>(), c => (c.CullingMask & 1 << layer) != 0);

    // ---- search by name

    /// <summary>The nearest to the root; the root counts.</summary>
    public static Transform? GetTrans(Transform? parentTrans, string name)
    {
        if (!Begin(parentTrans, name)) return null;
        while (Next(out var at))
            if (at.SceneObject.Name == name) return at;
        return null;
    }

    /// <summary>All whose names contain this, level by level.</summary>
    public static List<Transform>? GetAllTransContains(Transform? parentTrans, string name)
    {
        if (!Begin(parentTrans, name)) return null;
        var found = new List<Transform>();
        while (Next(out var at))
            if (at.SceneObject.Name.Contains(name, StringComparison.Ordinal)) found.Add(at);
        return found;
    }

    /// <summary>Moves each name that it finds to the results, with its transform.</summary>
    public static void GetAllNeedTrans(Transform trans, Hashtable needName, Hashtable res_hash)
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

    /// <summary>All of this name below the root, depth first; not those below another one of them.</summary>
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

    /// <summary>Whether any of these is in the tree.</summary>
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

    /// <summary>On the object, else in the smallest tree around it that has one, among active objects.</summary>
    public static T? FindInBrother<T>(SceneObject go) where T : class
    {
        var found = go.Get<T>();
        for (var at = go.Transform.Parent; found == null && at != null; at = at.Parent) found = at.SceneObject.GetBelow<T>();
        return found;
    }

    /// <summary>Inactive ones count, too.</summary>
    public static T? GetOneWidget<T>(Transform? go) where T : class
    {
        if (go != null) return go.SceneObject.GetBelow<T>(activeOnly: false);
        Debuger.LogError("Get one Widget trans null!!");
        return null;
    }

    /// <summary>One for each object of the tree that has one, inactive ones too.</summary>
    public static void GetAllWidget<T>(Transform go, List<T> res_list) where T : class
    {
        if (go.Get<T>() is { } own) res_list.Add(own);
        for (var i = 0; i < go.ChildCount; i++) GetAllWidget(go.Child(i), res_list);
    }
}
