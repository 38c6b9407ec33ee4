/*
 * Finds components on an object, a child path or an ancestor, and routes the warnings through
 * Missing. The overloads that take a path resolve the child first and pass it on, so a missing
 * child is reported like a null object. GetParentComp returns null without a warning.
 */
using Engine;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Component look-ups that warn about a missing object and return null.</summary>
partial class UIItem
{
    /// <summary>
    /// Only a null parent is logged; a missing child or component gives null silently.
    /// </summary>
    public static T? GetChildComp<T>(Transform? parent, string childPath) where T : class =>
        parent == null ? Missing<T>("GetChildComp parent is null !") : parent.Find(childPath)?.Get<T>();

    public static T? GetComponent<T>(Transform? trans) where T : class =>
        trans == null ? Missing<T>("GetComponent trans is null !") : trans.Get<T>();

    public static T? GetComponent<T>(Transform? trans, string childPath) where T : class =>
        GetComponent<T>(trans.OrNull()?.Find(childPath));

    /// <summary>
    /// Adds the component if absent, so null means the object itself was missing.
    /// </summary>
    public static T? GetOrCreateComp<T>(Transform? trans) where T : Component, new() =>
        trans == null ? Missing<T>("GetOrCreate trans is null !") : trans.SceneObject.GetOrAdd<T>();

    public static T? GetOrCreateComp<T>(Transform? trans, string childPath) where T : Component, new() =>
        GetOrCreateComp<T>(trans.OrNull()?.Find(childPath));

    /// <summary>The component of the nearest ancestor that has one. The object itself doesn't count.</summary>
    public static T? GetParentComp<T>(Transform? trans) where T : class =>
        trans.OrNull()?.Parent?.SceneObject.GetAbove<T>(activeOnly: false);

    static T? Missing<T>(string warning) where T : class
    {
        Log.Warning("ui", warning);
        return null;
    }
}
