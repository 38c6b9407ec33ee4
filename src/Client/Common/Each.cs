using Engine.Objects;

namespace Client.Common;

/// <summary>
/// The components of one kind at or below a transform, in tree order, for one `foreach`. The list is
/// pooled, and returned when the loop ends.
/// </summary>
ref struct Each<T> where T : class
{
    readonly PooledList<T> _found = PooledList<T>.Rent();
    int _index = -1;

    /// <summary>A missing root has no components.</summary>
    public Each(Transform? root, Reach reach)
    {
        if (root == null) return;
        if (reach == Reach.Self) root.SceneObject.GetAll(_found.Items);
        else if (reach == Reach.All) root.SceneObject.GetAllBelow(_found.Items, activeOnly: false);
        else AddShown(root);
    }

    /// <summary>Each object's own flag decides, so a hidden window is visited like a shown one.</summary>
    readonly void AddShown(Transform at)
    {
        at.SceneObject.GetAll(_found.Items);
        for (var i = 0; i < at.ChildCount; i++)
            if (at.Child(i).SceneObject.Active) AddShown(at.Child(i));
    }

    public readonly T Current => _found.Items[_index];

    public readonly Each<T> GetEnumerator() => this;

    public bool MoveNext() => ++_index < _found.Items.Count;

    public readonly void Dispose() => _found.Dispose();
}
