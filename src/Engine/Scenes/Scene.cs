using Engine.Objects;

namespace Engine.Scenes;

/// The one loaded scene: the tree of all objects. Main thread only.
public static partial class Scene
{
    internal static readonly List<Transform> RootList = [];

    public static IReadOnlyList<Transform> Roots => RootList;

    /// Looks for a name or "/" path, inactive objects included: roots first, then level by level.
    /// Skips what goes at the end of this frame.
    public static SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        using var level = PooledList<Transform>.Rent();
        level.Items.AddRange(RootList);
        for (var i = 0; i < level.Items.Count; i++)
        {
            var at = level.Items[i];
            if (at.SceneObject.IsDoomed) continue;
            if (at.SceneObject.Name == name)
            {
                var found = slash < 0 ? at : at.Find(path.AsSpan(slash + 1));
                if (found is not null && !found.SceneObject.IsDoomed) return found.SceneObject;
            }
            level.Items.AddRange(at.ChildList);
        }
        return null;
    }

    /// All active components of a class or interface.
    public static void GetAll<T>(List<T> found) where T : class
    {
        foreach (var root in RootList) root.SceneObject.GetAllBelow(found);
    }

    /// Destroys everything, or all but the roots that survive a scene switch.
    internal static void Clear(bool survivorsToo)
    {
        using var roots = PooledList<Transform>.Rent();
        roots.Items.AddRange(RootList);
        foreach (var root in roots.Items)
            if (!root.IsDestroyed && (survivorsToo || !root.SceneObject.SurvivesSceneSwitch)) root.SceneObject.DestroyNow();
    }
}
