namespace Engine.Objects;

/// <summary>A part of a scene object. Made by SceneObject.Add, a copy or a template, never by `new`.</summary>
public abstract class Component : EngineObject
{
    SceneObject? _object;
    string _lastName = "";

    public SceneObject SceneObject => _object ?? throw Destroyed();

    public Transform Transform => SceneObject.Transform;

    /// <summary>The name of the component's scene object.</summary>
    public override string Name
    {
        get => _object?.Name ?? _lastName;
        set => SceneObject.Name = value;
    }

    internal bool IsAwake { get; private set; }

    internal virtual void Attach(SceneObject owner) => _object = owner;

    /// <summary>Runs the lifecycle callbacks that are due after the object's or the component's state has changed.</summary>
    internal virtual void Refresh()
    {
        if (!IsAwake && SceneObject.ActiveInHierarchy) WakeUp();
    }

    /// <summary>The object, or one above it, got another parent or sibling index. Must not change the tree or call user code.</summary>
    internal virtual void OnMovedInTree() { }

    /// <summary>Wakes a component that doesn't wait until it is shown, unless its tree is still being made.</summary>
    internal void WakeHidden()
    {
        if (WakesHidden && !IsAwake && !SceneObject.IsAsleep) WakeUp();
    }

    private protected virtual void WakeUp()
    {
        IsAwake = true;
        try
        {
            Awake();
        }
        catch (Exception e)
        {
            LogFailure("Awake", e);
        }
    }

    /// <summary>Called once, when the object first becomes active in the hierarchy.</summary>
    protected virtual void Awake() { }

    /// <summary>
    /// If true, Awake runs as soon as the component exists, even on an inactive object. For a component whose Awake sets what scripts
    /// set too: at the first showing of a page, it would undo what a script has set there before.
    /// Also for one that has work to do while it is hidden, such as giving a text its room.
    /// </summary>
    protected virtual bool WakesHidden => false;

    /// <summary>The last callback. It runs only if Awake has run.</summary>
    protected virtual void OnDestroy() { }

    /// <summary>
    /// If true, OnDestroy runs even without Awake. For a component whose methods take resources while its object is still inactive.
    /// </summary>
    protected virtual bool AlwaysHearsDestroy => false;

    private protected override void Release()
    {
        var owner = SceneObject;
        if (IsAwake || AlwaysHearsDestroy)
        {
            try
            {
                OnDestroy();
            }
            catch (Exception e)
            {
                LogFailure("OnDestroy", e);
            }
        }
        owner.Forget(this);
        _lastName = owner.Name;
        _object = null;
    }

    internal string PathForLog => _object is null ? _lastName : _object.Path;

    internal void LogFailure(string callback, Exception error) =>
        Log.Error("scene", $"{GetType().Name}.{callback} of '{PathForLog}' failed", error);

    public T? Get<T>() where T : class => SceneObject.Get<T>();

    /// <summary>
    /// Gets a component from the descendant at a path such as "a/b", or from this object for "". Throws if there is none.
    /// </summary>
    public T Require<T>(string path = "") where T : class
    {
        var at = path == "" ? Transform : Transform.Find(path);
        return at?.SceneObject.Get<T>()
            ?? throw new InvalidOperationException(
                $"'{SceneObject.Path}' needs a {typeof(T).Name} at '{path}'; "
                    + $"{(at is null ? "there is no such object" : "that object has none")}");
    }
}
