using System.Numerics;
using Engine.Scenes;

namespace Engine.Objects;

/// <summary>An object's position, rotation and scale, and its place in the tree. Every scene object has exactly one.</summary>
public class Transform : Component
{
    const int Deepest = 1000;               // maximum tree depth; recursive walks would overflow the stack beyond it

    readonly List<Transform> _children = [];
    List<Transform>? _siblings;             // the list that contains it: the parent's children or the scene's roots; null outside the scene
    Transform? _parent;
    Vector3 _position;
    Quaternion _rotation = Quaternion.Identity;
    Vector3 _scale = Vector3.One;

    // Dirty flag of the cached world values, which are recomputed on demand. If a transform is stale, so are all its descendants.
    bool _stale = true;
    int _worldVersion, _unchangedVersion;
    Matrix4x4 _world;
    Quaternion _worldRotation;

    /// <summary>Rises from each sibling to the next, with gaps. TreeOrder maintains it.</summary>
    internal long SiblingKey { get; set; }

    internal List<Transform> ChildList => _children;

    // ---- tree

    public Transform? Parent
    {
        get => _parent;
        set => SetParent(value);
    }

    public int ChildCount => _children.Count;

    public Transform Child(int index) => _children[index];

    /// <summary>The index among the parent's children. Values out of range are clamped.</summary>
    public int SiblingIndex
    {
        get => _siblings == null ? 0 : TreeOrder.IndexOf(_siblings, this);
        set
        {
            if (IsDestroyed) throw Destroyed();
            if (_siblings == null) return;
            TreeOrder.Move(_siblings, SiblingIndex, Math.Clamp(value, 0, _siblings.Count - 1));
        }
    }

    /// <summary>Changes the parent. With keepWorld the world position, rotation and scale are kept; otherwise the local ones are.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (IsDestroyed) throw Destroyed();
        if (ReferenceEquals(parent, _parent)) return;
        if (parent is { IsDestroyed: true }) throw parent.Destroyed();
        for (var at = parent; at is not null; at = at._parent)
            if (ReferenceEquals(at, this))
                throw new InvalidOperationException($"'{SceneObject.Path}' can't be put below itself, at '{parent!.SceneObject.Path}'");
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        Enter(parent);
        MarkStale();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            if (parent is null) LocalScale = scale;
            else LocalScale = Divide(scale, parent.WorldScale);
        }
        SceneObject.RefreshActivity();
    }

    /// <summary>Appends the transform to the parent's children, or to the scene's roots if the parent is null.</summary>
    internal void Enter(Transform? parent)
    {
        var depth = Height;
        for (var at = parent; at is not null; at = at._parent) depth++;
        if (depth > Deepest)
            throw new InvalidOperationException($"'{Name}' can't be put below '{parent!.Name}': the tree would be deeper than {Deepest}");
        _siblings?.RemoveAt(SiblingIndex);
        _parent = parent;
        _siblings = parent?._children ?? Scene.RootList;
        TreeOrder.Append(_siblings, this);
        OnEntered();
    }

    int Height
    {
        get
        {
            var height = 0;
            foreach (var child in _children) height = Math.Max(height, child.Height);
            return height + 1;
        }
    }

    internal bool IsOutsideScene => _siblings == null;

    /// <summary>
    /// Finds a child by name or by a path such as "a/b". It takes the first match at each level, including inactive objects.
    /// </summary>
    public Transform? Find(ReadOnlySpan<char> path)
    {
        var at = this;
        while (at is not null)
        {
            var slash = path.IndexOf('/');
            at = at.FindChild(slash < 0 ? path : path[..slash]);
            if (slash < 0) break;
            path = path[(slash + 1)..];
        }
        return at;
    }

    Transform? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (name.SequenceEqual(child.SceneObject.Name)) return child;
        return null;
    }

    public bool IsBelow(Transform other)
    {
        for (var at = this; at is not null; at = at._parent)
            if (ReferenceEquals(at, other)) return true;
        return false;
    }

    // ---- local space

    [Setting]
    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            Place(value);
            OnPlaced();
        }
    }

    [Setting]
    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value) return;
            _rotation = value;
            MarkStale();
        }
    }

    [Setting]
    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            MarkStale();
        }
    }

    /// <summary>The local rotation as Euler angles in degrees, applied about z first, then x, then y.</summary>
    public Vector3 LocalEuler
    {
        get => Maths.ToEuler(_rotation);
        set => LocalRotation = Maths.FromEuler(value);
    }

    // ---- world space

    public Matrix4x4 World
    {
        get
        {
            if (_stale) Freshen();
            return _world;
        }
    }

    /// <summary>
    /// A counter that changes whenever the world matrix is recomputed. Compare it with a stored value to detect movement.
    /// </summary>
    public int WorldVersion
    {
        get
        {
            if (_stale) Freshen();
            return _worldVersion;
        }
    }

    /// <summary>Becomes true when the transform moves, and stays so until it is set to false.</summary>
    public bool HasChanged
    {
        get => WorldVersion != _unchangedVersion;
        set => _unchangedVersion = value ? WorldVersion - 1 : WorldVersion;
    }

    public Vector3 Position
    {
        get
        {
            if (_stale) Freshen();
            return _world.Translation;
        }
        set => LocalPosition = _parent is null ? value : _parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            if (_stale) Freshen();
            return _worldRotation;
        }
        set => LocalRotation = _parent is null ? value : Quaternion.Inverse(_parent.Rotation) * value;
    }

    public Vector3 Euler
    {
        get => Maths.ToEuler(Rotation);
        set => Rotation = Maths.FromEuler(value);
    }

    /// <summary>The scale in world space. It is approximate if an ancestor is both rotated and scaled non-uniformly.</summary>
    public Vector3 WorldScale
    {
        get
        {
            var m = World * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(_worldRotation));
            return new Vector3(m.M11, m.M22, m.M33);
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public void LookAt(Vector3 target) => LookAt(target, Vector3.UnitY);

    public void LookAt(Vector3 target, Vector3 up) => Rotation = Maths.LookRotation(target - Position, up);

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, World);

    /// <summary>Converts a world point to local space. An axis with scale 0 gives 0.</summary>
    public Vector3 ToLocal(Vector3 point) => ToLocal(point, null);

    /// <summary>The same from the space of an object above this one; null is the world.</summary>
    Vector3 ToLocal(Vector3 point, Transform? above)
    {
        if (ReferenceEquals(this, above)) return point;
        if (_parent is not null) point = _parent.ToLocal(point, above);
        return Divide(Vector3.Transform(point - _position, Quaternion.Inverse(_rotation)), _scale);
    }

    /// <summary>
    /// Converts a point of this space into another object's. What lies above both doesn't matter, so the parts of a window can be measured
    /// even while the window is scaled to 0.
    /// </summary>
    public Vector3 ToSpaceOf(Transform other, Vector3 point)
    {
        var at = this;
        for (; at is not null && !other.IsBelow(at); at = at._parent)
            point = at._position + Vector3.Transform(point * at._scale, at._rotation);
        return other.ToLocal(point, at);
    }

    /// <summary>Converts a local direction to world space. Scale is ignored.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Inverse(Rotation));

    static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    internal void MarkStale()
    {
        if (_stale) return;
        _stale = true;
        OnStale();
        foreach (var child in _children) child.MarkStale();
    }

    void Freshen()
    {
        _world = Maths.Compose(_position, _rotation, _scale);
        _worldRotation = _rotation;
        if (_parent is not null)
        {
            _world *= _parent.World;
            _worldRotation = _parent._worldRotation * _rotation;
        }
        _stale = false;
        _worldVersion++;
    }

    // ---- lifecycle

    /// <summary>Called after the transform has got a new parent or has entered the scene.</summary>
    private protected virtual void OnEntered() { }

    /// <summary>Called after LocalPosition has been set. Place doesn't call it.</summary>
    private protected virtual void OnPlaced() { }

    /// <summary>The world matrix has changed. Called again only after the matrix was read.</summary>
    private protected virtual void OnStale() { }

    private protected void Place(Vector3 position)
    {
        _position = position;
        MarkStale();
    }

    private protected override void Release()
    {
        if (!SceneObject.IsDoomed)
            throw new InvalidOperationException($"The transform of '{SceneObject.Path}' goes only with its object: destroy that");
        _siblings?.RemoveAt(SiblingIndex);
        _siblings = null;

        // A child is left only if a callback of its own destruction has destroyed this object. It ends outside the scene.
        foreach (var child in _children)
        {
            child._parent = null;
            child._siblings = null;
        }
        _children.Clear();
        base.Release();
        _parent = null;
    }
}
