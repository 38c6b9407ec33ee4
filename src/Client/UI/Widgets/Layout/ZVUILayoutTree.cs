using Client.Common.Containers;
using Engine.Objects;

namespace Client.UI.Widgets.Layout;

/// <summary>One node of a cached tree of rectangles, which lets a window be laid out again without searching for components.</summary>
sealed class ZVUILayoutTree
{
    static readonly List<ZVUILayoutTree> s_none = [];

    public ZVUILayout? layout { get; init; }

    /// <summary>Null for the node that holds the tree's root.</summary>
    public SceneObject? obj { get; init; }

    public List<ZVUILayoutTree> children { get; private set; } = ListPool<ZVUILayoutTree>.Get();

    /// <summary>Gives the lists of the whole tree back to the pool. The tree must not grow afterwards.</summary>
    public void Recycle()
    {
        if (children == s_none) return;
        foreach (var child in children) child.Recycle();
        ListPool<ZVUILayoutTree>.Release(children);
        children = s_none;
    }
}
