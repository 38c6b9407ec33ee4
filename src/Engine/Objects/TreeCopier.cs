using Engine.Settings;

namespace Engine.Objects;

/// <summary>Copies a tree: first all its objects and components, then their settings, so that inner references find their copies.</summary>
sealed class TreeCopier
{
    static readonly Stack<TreeCopier> s_free = new();

    readonly Dictionary<int, EngineObject> _copies = [];            // by the source's instance id
    readonly List<(Component Source, Component Copy)> _components = [];

    /// <summary>Copies the tree. The copy is asleep until it is woken, or attached to a tree that is awake.</summary>
    public static SceneObject Copy(SceneObject source, Transform? parent, string name)
    {
        var copier = s_free.TryPop(out var free) ? free : new TreeCopier();
        try
        {
            var copy = copier.CopyObjects(source, null, name);
            if (parent is not null) copy.Transform.SetParent(parent, false);       // attach last: the parent may be inside the source tree
            copier.CopySettings();
            return copy;
        }
        finally
        {
            copier._copies.Clear();
            copier._components.Clear();
            s_free.Push(copier);
        }
    }

    /// <summary>Maps a reference into the source tree to its copy. References to anything else are returned unchanged.</summary>
    public T Translate<T>(T part) where T : EngineObject =>
        part is not null && _copies.TryGetValue(part.InstanceId, out var copy) ? (T)copy : part!;

    SceneObject CopyObjects(SceneObject source, Transform? parent, string name)
    {
        var transform = (Transform)ComponentTypes.Create(source.Transform.GetType());
        var copy = new SceneObject(name, parent, parent is null, transform)
        {
            Tag = source.Tag,
            Layer = source.Layer,
            Active = source.Active || source.Suspended,
        };
        _copies.Add(source.InstanceId, copy);
        foreach (var component in source.Components)
        {
            Component twin = transform;
            if (!ReferenceEquals(component, source.Transform))
            {
                twin = ComponentTypes.Create(component.GetType());
                copy.Attach(twin);
            }
            _copies.Add(component.InstanceId, twin);
            _components.Add((component, twin));
        }
        foreach (var child in source.Transform.ChildList) CopyObjects(child.SceneObject, copy.Transform, child.Name);
        return copy;
    }

    void CopySettings()
    {
        foreach (var (source, copy) in _components) CopySettings(source, copy);
    }

    void CopySettings(Component source, Component copy)
    {
        foreach (var setting in SettingTable.Of(source.GetType()).All)
        {
            try
            {
                setting.Copy(source, copy, this);
            }
            catch (Exception e)
            {
                copy.LogFailure(setting.Name, e);
            }
        }
        if (source is Behaviour { Suspended: true }) ((Behaviour)copy).Enabled = true;          // nobody would end a copy's suspension
    }
}
