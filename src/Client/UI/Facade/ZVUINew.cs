using System.Diagnostics.CodeAnalysis;
using Client.UI.Framework;
using Engine.Objects;

namespace Client.UI.Facade;

/// <summary>
/// The scripts' facade of the canvas UI. An operation finds its target by a base transform and a relative path, and reads
/// or sets one property. If the target or its component is missing, it does nothing or returns a neutral value.
/// This file has the look-ups. Main thread only.
/// </summary>
static partial class ZVUINew
{
    static readonly Queue<Transform> s_queue_tran = new();

    /// <summary>The object at "a/b" below trans; trans itself for an empty path.</summary>
    public static Transform? GetTrans(Transform? trans, string? path) =>
        trans == null ? null : string.IsNullOrEmpty(path) ? trans : trans.Find(path);

    /// <summary>
    /// Searches level by level for a name or a relative path, beginning with par_trans itself. Under each parent, only the first child
    /// of that name counts.
    /// </summary>
    public static Transform? FindTrans(Transform? par_trans, string name, bool include_unactive)
    {
        if (par_trans == null) return null;
        if (par_trans.Name == name && (include_unactive || par_trans.SceneObject.ActiveInHierarchy)) return par_trans;
        s_queue_tran.Clear();
        s_queue_tran.Enqueue(par_trans);
        while (s_queue_tran.TryDequeue(out var at))
        {
            if (at.Find(name) is { } found && (include_unactive || found.SceneObject.ActiveInHierarchy)) return found;
            for (var i = 0; i < at.ChildCount; i++)
                if (at.Child(i).ChildCount > 0) s_queue_tran.Enqueue(at.Child(i));
        }
        return null;
    }

    /// <summary>The guard that most operations begin with: replaces trans by the target, and is true if that is missing or has no T.</summary>
    public static bool CheckCompFail<T>(ref Transform? trans, string? path, [NotNullWhen(false)] out T? comp) where T : class
    {
        trans = GetTrans(trans, path);
        comp = trans?.Get<T>();
        return comp is null;
    }

    /// <summary>The root of the window that trans belongs to: found by its component, or else by its name.</summary>
    public static Transform? GetTransUIWindow(Transform? trans)
    {
        if (trans == null) return null;
        if (trans.SceneObject.GetAbove<ZVUIWindow>(activeOnly: false) is { } window) return window.Transform;
        return ZVUIUtils.FindNameEnding(trans, ZVUIManager.WINDOW_END) is { Parent: not null } named ? named : null;
    }

    /// <summary>The plugin name of the window above the target, or "".</summary>
    public static string GetTransViewNames(Transform? trans, string? path) =>
        ZVUIUtils.FindNameEnding(GetTrans(trans, path)?.Parent, ZVUIManager.WINDOW_END)?.Name.Replace(ZVUIManager.WINDOW_END, "", StringComparison.Ordinal) ?? "";
}
