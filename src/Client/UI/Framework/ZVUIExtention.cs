using Client.Common.Containers;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>Component searches whose lists come from the list pool. Hand each list back with Recycle.</summary>
static class ZVUIExtention
{
    /// <summary>Depth first, starting with the object itself.</summary>
    public static List<T> GetComponentsInChildrenWithPool<T>(this Transform trans, bool includeInactive) where T : class
    {
        var found = ListPool<T>.Get();
        trans.SceneObject.GetAllBelow(found, activeOnly: !includeInactive);
        return found;
    }

    /// <summary>Upwards, starting with the object itself.</summary>
    public static List<T> GetComponentsInParentWithPool<T>(this Transform trans, bool includeInactive) where T : class
    {
        var found = ListPool<T>.Get();
        for (var at = trans; at is not null; at = at.Parent)
            if (includeInactive || at.SceneObject.ActiveInHierarchy) at.SceneObject.GetAll(found);
        return found;
    }

    public static List<T> GetComponentsWithPool<T>(this Transform trans) where T : class
    {
        var found = ListPool<T>.Get();
        trans.SceneObject.GetAll(found);
        return found;
    }

    public static void Recycle<T>(this List<T> list) => ListPool<T>.Release(list);
}
