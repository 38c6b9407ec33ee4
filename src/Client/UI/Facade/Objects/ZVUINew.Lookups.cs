using System.Diagnostics.CodeAnalysis;
using Client.Common;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Facade;

// Finding objects, and their activity.
static partial class ZVUINew
{
    /// <summary>The work queue of all breadth-first searches, so none may start another.</summary>
    static readonly Queue<Transform> s_queue_tran = new();

    /// <summary>False for an empty path.</summary>
    public static bool HasTrans(Transform? trans, string? path = null) => !string.IsNullOrEmpty(path) && GetTrans(trans, path) != null;

    public static RectTransform? GetRectTrans(Transform? trans, string? path = null) => GetTrans(trans, path) as RectTransform;

    public static RectTransform? FindRectTrans(Transform? parent, string? childName) => GetRectTrans(parent, childName);

    /// <summary>
    /// Searches level by level for a name or a relative path, beginning with par_trans itself. Under each parent, only the first child
    /// of that name counts.
    /// </summary>
    public static Transform? FindTrans(Transform? par_trans, string name, bool include_unactive) =>
        Search(par_trans, name, include_unactive ? static _ => true : static found => GetActive(found));

    /// <summary>Like FindTrans, where active means visible as UI.</summary>
    public static Transform? FindUITrans(Transform? par_trans, string name, bool include_unactive) =>
        Search(par_trans, name, include_unactive ? static _ => true : static found => GetUIActive(found));

    public static Transform? FindTransByEndName(Transform? par_trans, string name, bool include_unactive)
    {
        for (var at = BeginWalk(par_trans); at != null; at = WalkOn(at))
            if (at.Name.EndsWith(name, StringComparison.Ordinal) && (include_unactive || GetActive(at))) return at;
        return null;
    }

    /// <summary>trans itself if it has exactly this name, else the nearest ancestor whose name ends with it.</summary>
    public static Transform? FindParentTransByEndName(Transform? trans, string name, bool include_unactive)
    {
        if (trans == null) return null;
        if (trans.Name == name && (include_unactive || GetActive(trans))) return trans;
        return ZVUIUtils.FindNameEnding(trans.Parent, name);
    }

    /// <summary>The descendants of this name, depth first. The search doesn't go on below a match.</summary>
    public static List<Transform> GetAllTrans(Transform? root, string tran_name) => root == null ? [] : Util.GetAllTrans(root, tran_name);

    /// <summary>All direct children, active or not.</summary>
    public static List<Transform> GetAllChildActive(Transform? trans, string? path = null) =>
        GetTrans(trans, path) is { } target ? [.. Enumerable.Range(0, target.ChildCount).Select(target.Child)] : [];

    public static bool GetActive(Transform? trans, string? path = null) => GetTrans(trans, path)?.SceneObject.ActiveInHierarchy ?? false;

    public static bool GetActiveSelf(Transform? trans, string? path = null) => GetTrans(trans, path)?.SceneObject.Active ?? false;

    /// <summary>Whether the target is active, not parked off screen, and not in a hidden window.</summary>
    public static bool GetUIActive(Transform? trans, string? path = null)
    {
        if (GetTrans(trans, path) is not { SceneObject.ActiveInHierarchy: true } target) return false;
        return !ZVUISettings.IsParked(target.Position)
            && target.SceneObject.GetAbove<Canvas>()?.SceneObject.Layer != ZVUIWindow.GetUIHideLayer();
    }

    /// <summary>The opposite of GetUIActive, and also true in a window that is hidden only for a while.</summary>
    internal static bool IsPutAway([NotNullWhen(false)] Transform? element) =>
        !GetUIActive(element) || element!.SceneObject.GetAbove<Canvas>()?.SceneObject.Layer == ZVUIWindow.GetUIHideTempLayer();

    /// <summary>Whether an element is neither put away nor in a group that has faded out.</summary>
    internal static bool IsOnScreen(Transform? element)
    {
        if (IsPutAway(element)) return false;
        for (var at = element; at != null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { Enabled: true, Alpha: <= 0 }) return false;
        return true;
    }

    /// <summary>Activates the target with everything below it, or deactivates the target alone.</summary>
    public static void SetActive(bool active, Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is { } target) Util.SetActive(target, active);
    }

    public static void SetActiveSelf(bool active, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.SceneObject.Active = active;

    public static void SetActiveAllDirectChild(bool isActive, Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is not { } target) return;
        for (var i = 0; i < target.ChildCount; i++) target.Child(i).SceneObject.Active = isActive;
    }

    /// <summary>The root of the window that trans belongs to: found by its component, or else by its name.</summary>
    public static Transform? GetTransUIWindow(Transform? trans)
    {
        if (trans == null) return null;
        if (trans.SceneObject.GetAbove<ZVUIWindow>(activeOnly: false) is { } window) return window.Transform;
        return ZVUIUtils.FindNameEnding(trans, ZVUIManager.WINDOW_END) is { Parent: not null } named ? named : null;
    }

    /// <summary>The plugin name of the window above the target, or "".</summary>
    public static string GetTransViewNames(Transform? trans, string? path = null)
    {
        var window = ZVUIUtils.FindNameEnding(GetTrans(trans, path)?.Parent, ZVUIManager.WINDOW_END);
        return window?.Name.Replace(ZVUIManager.WINDOW_END, "", StringComparison.Ordinal) ?? "";
    }

    /// <summary>The camera "UICamera" of the scene or the UI root that the target lies in.</summary>
    public static Camera? GetTransCamera(Transform? trans, string? path = null)
    {
        for (var at = GetTrans(trans, path)?.Parent; at != null; at = at.Parent)
        {
            var name = at.Name.AsSpan();
            var isScene = name.EndsWith(InputRoute.SceneEnding) && !name.EndsWith("sub_scene");
            if (isScene || name.EndsWith("ZVUIManager")) return Find<Camera>(at, "UICamera");
        }
        return null;
    }

    static Transform? Search(Transform? root, string name, Predicate<Transform> counts)
    {
        if (root == null) return null;
        if (root.Name == name && counts(root)) return root;
        for (var at = BeginWalk(root); at != null; at = WalkOn(at, withLeaves: false))
            if (at.Find(name) is { } found && counts(found)) return found;
        return null;
    }

    static Transform? BeginWalk(Transform? root)
    {
        s_queue_tran.Clear();
        return root;
    }

    /// <summary>The next object of a breadth-first walk; null at its end.</summary>
    static Transform? WalkOn(Transform at, bool withLeaves = true)
    {
        for (var i = 0; i < at.ChildCount; i++)
            if (withLeaves || at.Child(i).ChildCount > 0) s_queue_tran.Enqueue(at.Child(i));
        return s_queue_tran.TryDequeue(out var next) ? next : null;
    }
}
