using Engine.Content;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Scenes;

/// <summary>The one loaded scene: the tree of all objects. Main thread only.</summary>
public static class Scene
{
    internal static readonly List<Transform> RootList = [];

    public static IReadOnlyList<Transform> Roots => RootList;

    /// <summary>The scenes that Open accepts: the files of content/scenes, in alphabetical order.</summary>
    public static string[] Names =>
        Directory.Exists(Folder)
            ? [.. Folders.FilesIn(Folder, "*.json").Select(f => Path.GetFileNameWithoutExtension(f)).Order(StringComparer.Ordinal)]
            : [];

    static string Folder => Path.Combine(Folders.Content, "scenes");

    /// <summary>Destroys all objects except the roots that survive a scene switch, then loads the named scene.</summary>
    public static void Open(string name)
    {
        if (!Names.Contains(name)) throw new ArgumentException($"There is no scene '{name}', only {string.Join(", ", Names)}");
        OpenFile(Path.Combine(Folder, name + ".json"));
    }

    /// <summary>Opens a scene like <see cref="Open"/>, from a file that may lie anywhere.</summary>
    public static void OpenFile(string file)
    {
        var scene = TemplateReader.Read(file, File.ReadAllBytes(file)) ?? throw new InvalidDataException($"Scene '{file}' can't be read");
        Clear(survivorsToo: false);
        Clock.SceneStart = Clock.Time;
        using var roots = PooledList<Transform>.Rent();
        roots.Items.AddRange(scene.Transform.ChildList);
        foreach (var root in roots.Items)
        {
            root.SceneObject.FallAsleep();              // nothing wakes until all roots are in the scene
            root.SetParent(null, keepWorld: false);
        }
        scene.DestroyNow();
        foreach (var root in roots.Items)
            if (!root.IsDestroyed) root.SceneObject.Wake();
    }

    /// <summary>
    /// Finds an object by name or "/" path, breadth first and including inactive ones. Skips objects that are marked for destruction.
    /// </summary>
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

    /// <summary>All active components of a class or interface.</summary>
    public static void GetAll<T>(List<T> found) where T : class
    {
        foreach (var root in RootList) root.SceneObject.GetAllBelow(found);
    }

    /// <summary>Destroys everything, or all but the roots that survive a scene switch.</summary>
    internal static void Clear(bool survivorsToo)
    {
        using var roots = PooledList<Transform>.Rent();
        roots.Items.AddRange(RootList);
        foreach (var root in roots.Items)
            if (!root.IsDestroyed && (survivorsToo || !root.SceneObject.SurvivesSceneSwitch)) root.SceneObject.DestroyNow();
    }
}
