using Engine.Objects;

namespace Engine.Scenes;

/// <summary>Numbers all objects as they stand in the tree, parents before children, so that order costs one comparison.</summary>
static class TreeOrder
{
    static bool s_changed;

    /// <summary>Another number after each change in the tree.</summary>
    public static int Version { get; private set; }

    public static void Changed()
    {
        s_changed = true;
        Version++;
    }

    public static void Refresh()
    {
        if (!s_changed) return;
        s_changed = false;
        var place = 0;
        foreach (var root in Scene.RootList) Number(root, ref place);
    }

    static void Number(Transform at, ref int place)
    {
        at.TreePlace = place++;
        foreach (var child in at.ChildList) Number(child, ref place);
    }
}
