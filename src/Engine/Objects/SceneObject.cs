namespace Engine.Objects;

/// <summary>A named node of the scene tree that holds components. Main thread only.</summary>
public sealed class SceneObject : EngineObject
{
    readonly List<Component> _components = [];
    bool _active = true;
    bool _asleep;
    bool _isSuspended;
    int _layer;

    public SceneObject(string name, Transform? parent = null) : this(name, parent, false) { }

    /// <summary>
    /// Creates an object that can start asleep: it and its descendants stay inactive until Wake, so that a whole tree can be set up before
    /// any Awake runs. A sleeping object without a parent is outside the scene until then.
    /// </summary>
    internal SceneObject(string name, Transform? parent, bool asleep, Transform? transform = null)
    {
        Name = name;
        _asleep = asleep;
        Transform = transform ?? new Transform();
        Transform.Attach(this);
        _components.Add(Transform);
        ActiveInHierarchy = !_asleep && (parent?.SceneObject.ActiveInHierarchy ?? true);        // throws if the parent is destroyed
        if (parent is not null || !asleep) Transform.Enter(parent);
        Transform.Refresh();
    }

    public override string Name { get; set; }

    /// <summary>Names from the root down, for messages: "ui_root/panel_root/login".</summary>
    public string Path => IsDestroyed || Transform.Parent is not { } parent ? Name : $"{parent.SceneObject.Path}/{Name}";

    public Transform Transform { get; private set; }

    public Tag Tag { get; set; }

    public int Layer
    {
        get => _layer;
        set => _layer = value is >= 0 and < 32
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), $"'{Path}': layers go from 0 to 31, not {value}");
    }

    /// <summary>Whether this root object is kept when another scene opens.</summary>
    public bool SurvivesSceneSwitch { get; set; }

    /// <summary>The object's own active flag. ActiveInHierarchy also takes the ancestors into account.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (IsDestroyed) throw Destroyed();
            _isSuspended = false;
            if (_active == value) return;
            _active = value;
            RefreshActivity();
        }
    }

    /// <summary>
    /// Deactivates the object until this is set to false, as a hidden window does. One that is inactive anyway stays so, and whoever sets
    /// Active meanwhile has the last word.
    /// </summary>
    public bool Suspended
    {
        get => _isSuspended;
        set
        {
            if (value ? !_active : !_isSuspended) return;
            Active = !value;
            _isSuspended = value;
        }
    }

    /// <summary>Whether the object and all its ancestors are active.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Whether the object or one above it sleeps. Its tree is then still being made, or is a template.</summary>
    internal bool IsAsleep
    {
        get
        {
            for (var at = Transform; at is not null; at = at.Parent)
                if (at.SceneObject._asleep) return true;
            return false;
        }
    }

    /// <summary>Puts the object to sleep until Wake. Valid only if it has never been awake.</summary>
    internal void FallAsleep() => _asleep = true;

    internal void Wake()
    {
        if (Transform.IsOutsideScene) Transform.Enter(null);
        _asleep = false;
        RefreshActivity();
        if (IsDestroyed) return;            // by an Awake
        using var hidden = PooledList<Component>.Rent();
        FindHidden(hidden.Items);
        foreach (var part in hidden.Items)
            if (!part.IsDestroyed) part.WakeHidden();
    }

    /// <summary>Finds the components of inactive objects that haven't woken.</summary>
    void FindHidden(List<Component> found)
    {
        foreach (var component in _components)
            if (!component.IsAwake) found.Add(component);
        foreach (var child in Transform.ChildList) child.SceneObject.FindHidden(found);
    }

    /// <summary>Recomputes ActiveInHierarchy for this subtree, and runs the callbacks of the affected components.</summary>
    internal void RefreshActivity()
    {
        var active = _active && !_asleep && (Transform.Parent?.SceneObject.ActiveInHierarchy ?? true);
        if (active == ActiveInHierarchy) return;
        // Update all flags before the first callback runs, and iterate over a copy because callbacks may change the tree.
        using var changed = PooledList<Component>.Rent();
        SetActiveInHierarchy(active, changed.Items);
        foreach (var component in changed.Items)
            if (!component.IsDestroyed) component.Refresh();
    }

    void SetActiveInHierarchy(bool active, List<Component> changed)
    {
        ActiveInHierarchy = active;
        changed.AddRange(_components);
        foreach (var child in Transform.ChildList)
        {
            var item = child.SceneObject;
            if (item._active && !item._asleep && item.ActiveInHierarchy != active) item.SetActiveInHierarchy(active, changed);
        }
    }

    /// <summary>
    /// Wakes this object's components now, if its tree is waking and their turn hasn't come. For an ancestor
    /// whose Awake needs what theirs sets up.
    /// </summary>
    public void WakeEarly()
    {
        using var parts = PooledList<Component>.Rent();
        parts.Items.AddRange(_components);
        foreach (var part in parts.Items)
            if (!part.IsDestroyed) part.Refresh();
    }

    public IReadOnlyList<Component> Components => _components;

    /// <summary>Adds a component. On an active object, Awake and OnEnable run before this returns; FirstStep comes later.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add(ComponentTypes.Create(type));

    /// <summary>Adds a component by class name, with or without namespace. Returns null if there is no such class.</summary>
    public Component? Add(string typeName) => ComponentTypes.Find(typeName) is { IsAbstract: false } type ? Add(type) : null;

    Component Add(Component component)
    {
        if (component is Transform) throw new ArgumentException($"'{Path}' has its place already, a {Transform.GetType().Name}");
        Attach(component);
        component.Refresh();
        if (!component.IsDestroyed) component.WakeHidden();
        return component;
    }

    internal void Attach(Component component)
    {
        if (IsDestroyed) throw Destroyed();
        component.Attach(this);
        _components.Add(component);
    }

    internal void Forget(Component component) => _components.Remove(component);

    /// <summary>The first component of this class or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in _components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    /// <summary>Gets a component by the name of its class or of a base class.</summary>
    public Component? Get(string typeName) => ComponentTypes.Find(typeName) is { } type ? Get(type) : null;

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public void GetAll<T>(List<T> found) where T : class
    {
        foreach (var component in _components)
            if (component is T item) found.Add(item);
    }

    /// <summary>Finds a component on this object or its descendants, depth first.</summary>
    public T? GetBelow<T>(bool activeOnly = true) where T : class
    {
        if (activeOnly && !ActiveInHierarchy) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.ChildList)
            if (child.SceneObject.GetBelow<T>(activeOnly) is { } found) return found;
        return null;
    }

    public void GetAllBelow<T>(List<T> found, bool activeOnly = true) where T : class
    {
        if (activeOnly && !ActiveInHierarchy) return;
        GetAll(found);
        foreach (var child in Transform.ChildList) child.SceneObject.GetAllBelow(found, activeOnly);
    }

    /// <summary>Finds a component on this object or its nearest ancestor that has one.</summary>
    public T? GetAbove<T>(bool activeOnly = true) where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
        {
            if ((!activeOnly || at.SceneObject.ActiveInHierarchy) && at.SceneObject.Get<T>() is { } found) return found;
        }
        return null;
    }

    /// <summary>Calls the method of this name on every component that has one; a routine that it returns is started.</summary>
    /// <param name="mayReceive">If given, only components for which it is true with this method's name are called.</param>
    public void Send(string method, object? argument = null, Func<Component, string, bool>? mayReceive = null)
    {
        using var components = PooledList<Component>.Rent();
        components.Items.AddRange(_components);
        foreach (var component in components.Items)
            if (!component.IsDestroyed && mayReceive?.Invoke(component, method) != false) NamedMethods.Call(component, method, argument);
    }

    /// <summary>
    /// Copies the whole tree. References within the tree are remapped to the copy; others are kept. Only what a template can set is copied.
    /// The copy wakes after it has been placed below the parent.
    /// </summary>
    public SceneObject Copy(Transform? parent = null)
    {
        if (IsDestroyed) throw Destroyed();
        var copy = TreeCopier.Copy(this, parent, Name + "(Clone)");
        copy.Wake();
        return copy;
    }

    private protected override void Release()
    {
        _active = false;
        _asleep = true;         // asleep, so that no callback can activate it again
        RefreshActivity();                          // run OnDisable for the whole subtree first
        while (DestroyParts()) { }                  // callbacks may add components and children meanwhile
        Transform.DestroyNow();
    }

    /// <summary>Destroys the components and children. Returns false if there were none left.</summary>
    bool DestroyParts()
    {
        using var parts = PooledList<EngineObject>.Rent();
        foreach (var component in _components)
            if (!ReferenceEquals(component, Transform) && !component.IsBeingDestroyed) parts.Items.Add(component);
        foreach (var child in Transform.ChildList)
            if (!child.SceneObject.IsBeingDestroyed) parts.Items.Add(child.SceneObject);
        foreach (var part in parts.Items) part.DestroyNow();
        return parts.Items.Count > 0;
    }
}
