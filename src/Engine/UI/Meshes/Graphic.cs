using System.Numerics;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Objects;
using Engine.Tweens;

namespace Engine.UI.Meshes;

/// <summary>
/// The base of everything that a canvas draws: a mesh over the object's rectangle, rebuilt only when it is marked as dirty.
/// </summary>
public abstract class Graphic : UIPart, ICanvasItem
{
    static readonly MeshBuilder s_builder = new();
    static Material? s_material;

    Vertex[] _vertices = [];
    int[]? _indices;                    // null if the mesh consists of quads
    int _vertexCount;
    Vector2 _min, _max;                 // the mesh's bounds in local space
    bool _isDirty;
    CanvasBlock? _block;

    // Inherited from the objects above; CanvasTree keeps these up to date.
    RectMask? _mask;
    float _groupAlpha = 1;
    bool _groupsTakeRays;

    (RectMask? Mask, int Version) _toldClip;        // what SetClipRect last reported

    [Setting] public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>The material of graphics that have none of their own.</summary>
    public static Material DefaultMaterial => s_material ??= new Material(Shader.Require("UI/Default")) { Name = "UI-Default" };

    /// <summary>Null means DefaultMaterial.</summary>
    [Setting] public Material? Material { get; set => ChangeBatch(ref field, value); }

    /// <summary>Whether pointers can hit this graphic.</summary>
    [Setting] public bool RaycastTarget { get; set; } = true;

    /// <summary>Shrinks the area that pointers hit: left, bottom, right, top. Negative values enlarge it.</summary>
    [Setting] public Vector4 RaycastPadding { get; set; }

    /// <summary>Multiplies the alpha of the whole mesh without rebuilding it.</summary>
    [Setting] public float Alpha { get; set => ChangeBatch(ref field, value); } = 1;

    internal Tween RunningCrossFade { get; set; }

    /// <summary>The nearest canvas on this object or above. Without one the graphic isn't drawn.</summary>
    public Canvas? Canvas => Canvas.Above(Transform);

    /// <summary>
    /// The texture that the mesh samples; null is plain white. The canvas caches it: when it changes,
    /// call SetVerticesDirty or SetBatchDirty.
    /// </summary>
    public virtual Texture? MainTexture => null;

    /// <summary>Whether pointers can hit it: it is a target, and no group above lets rays through.</summary>
    internal bool TakesRays => RaycastTarget && _groupsTakeRays;

    /// <summary>
    /// Within its canvas, a graphic of greater depth is drawn on top, wherever it stands in the tree. For graphics that pointers don't hit.
    /// </summary>
    protected int DrawDepth
    {
        get;
        set
        {
            if (field == value) return;
            CanvasItems.Remove(this);
            field = value;
            if (IsOn) CanvasTree.SetDirty(RectTransform);
        }
    }

    int ICanvasItem.DrawDepth => DrawDepth;

    CanvasBlock? ICanvasItem.Block
    {
        get => _block;
        set => _block = value;
    }

    // ---- changes

    /// <summary>
    /// Raised synchronously by every SetVerticesDirty, also while the object is inactive: a text takes its room before it is shown.
    /// Listeners may change the graphic.
    /// </summary>
    public event Action? VerticesDirtied;

    /// <summary>Marks everything about the graphic as dirty.</summary>
    public virtual void SetAllDirty() => SetVerticesDirty();

    /// <summary>Queues the mesh for a rebuild at the end of this frame.</summary>
    public void SetVerticesDirty()
    {
        if (IsOn) Renew();
        if (Enabled && !IsDestroyed) VerticesDirtied?.Invoke();
    }

    /// <summary>For setters of properties that change the mesh.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetVerticesDirty();
    }

    /// <summary>Has the canvas batch the same mesh again, because its texture, material, alpha or position changed.</summary>
    public void SetBatchDirty() => _block?.SetDirty();

    /// <summary>For setters of properties that change how the mesh is drawn but not the mesh itself.</summary>
    protected void ChangeBatch<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetBatchDirty();
    }

    /// <summary>Queues the mesh for a rebuild without raising VerticesDirtied.</summary>
    internal void Renew()
    {
        if (_isDirty) return;
        _isDirty = true;
        CanvasPass.Add(this);
    }

    protected override void OnRectChanged() => SetVerticesDirty();

    protected override void OnEnable()
    {
        if (RectTransform.Graphic is { IsOn: true } other && !ReferenceEquals(other, this))
            Log.Error("ui",
                $"'{SceneObject.Path}' has two graphics, {other.GetType().Name} and {GetType().Name}: only the last one shows. Give each "
                    + "an object of its own");
        if (RectTransform.Graphic is { } replaced) CanvasItems.Remove(replaced);
        RectTransform.Graphic = this;
        CanvasTree.SetDirty(RectTransform);
        SetAllDirty();
    }

    protected override void OnDisable() => Withdraw();

    // A subclass's OnDisable may throw before it calls the base, and a canvas must never keep a hidden or destroyed graphic.
    private protected sealed override void OnActivity(bool active)
    {
        if (!active) Withdraw();
    }

    private protected sealed override void Release()
    {
        Withdraw();
        base.Release();
    }

    void Withdraw()
    {
        _isDirty = false;
        if (Transform is Layout.RectTransform rect && ReferenceEquals(rect.Graphic, this)) rect.Graphic = null;
        CanvasItems.Remove(this);
    }

    internal override void OnMovedInTree()
    {
        CanvasItems.Remove(this);
        if (IsOn && Transform is Layout.RectTransform rect) CanvasTree.SetDirty(rect);
    }

    /// <summary>Takes over the nearest mask and the combined state of the groups above.</summary>
    internal void Inherit(RectMask? mask, float groupAlpha, bool groupsTakeRays)
    {
        ChangeBatch(ref _mask, mask);
        ChangeBatch(ref _groupAlpha, groupAlpha);
        _groupsTakeRays = groupsTakeRays;
        if (_block == null) return;
        if (IsClipOutdated) CanvasPass.AddReclipped(this);
        if (this is Texts.GlyphGraphic { IsStale: true }) Renew();          // the atlas may have changed while no canvas showed it
    }

    bool IsClipOutdated => !ReferenceEquals(_mask, _toldClip.Mask) || _mask is not null && _mask.Version != _toldClip.Version;

    internal void UpdateClip()
    {
        if (_block == null || _mask is { IsOn: false } || !IsClipOutdated) return;
        _toldClip = (_mask, _mask?.Version ?? 0);
        SetBatchDirty();                    // graphics outside the mask are left out of the batch
        SetClipRect(_mask?.CanvasRect ?? default, _mask is not null);
    }

    // ---- pointers

    /// <summary>Lets a subclass reject a hit at a point of its rectangle, in local space.</summary>
    internal virtual bool IsHitAt(Vector2 point) => true;

    // ---- the mesh

    internal void Rebuild()
    {
        if (!_isDirty) return;
        _isDirty = false;
        SetBatchDirty();
        UpdateGeometry();
    }

    /// <summary>Builds the mesh and lets the object's modifiers change it.</summary>
    protected virtual void UpdateGeometry()
    {
        s_builder.Clear();
        OnPopulateMesh(s_builder);
        Modify(first: true);
        Modify(first: false);
        Keep(s_builder);
    }

    void Modify(bool first)
    {
        for (var i = 0; !IsDestroyed && i < SceneObject.Components.Count; i++)
            if (SceneObject.Components[i] is IMeshModifier modifier && modifier.RunsFirst == first) modifier.ModifyMesh(s_builder);
    }

    /// <summary>Builds the mesh; by default one quad in the graphic's colour. An empty mesh is allowed.</summary>
    protected virtual void OnPopulateMesh(MeshBuilder mesh)
    {
        var rect = RectTransform.Rect;
        mesh.AddQuad(rect.Min, rect.Max, Color, Vector2.Zero, Vector2.One);
    }

    void Keep(MeshBuilder mesh)
    {
        var vertices = mesh.Vertices;
        var indices = mesh.Indices;
        var allQuads = indices.SequenceEqual(MeshBuilder.QuadIndices(vertices.Length / 4)) && vertices.Length % 4 == 0;
        if (_vertices.Length < vertices.Length) _vertices = new Vertex[vertices.Length];
        _vertexCount = 0;
        _indices = allQuads ? null : indices.ToArray();
        if (!allQuads)
        {
            vertices.CopyTo(_vertices);
            _vertexCount = vertices.Length;
        }
        else
        {
            for (var i = 0; i < vertices.Length; i += 4)
            {
                // Skips the zero-size quads that texts have for invisible characters.
                if (vertices[i].Position == vertices[i + 2].Position) continue;
                vertices.Slice(i, 4).CopyTo(_vertices.AsSpan(_vertexCount));
                _vertexCount += 4;
            }
        }
        _min = new Vector2(float.MaxValue);
        _max = new Vector2(float.MinValue);
        foreach (ref readonly var vertex in _vertices.AsSpan(0, _vertexCount))
        {
            var point = new Vector2(vertex.Position.X, vertex.Position.Y);
            _min = Vector2.Min(_min, point);
            _max = Vector2.Max(_max, point);
        }
    }

    // ---- drawing

    internal void Paint(CanvasBatcher batcher, in PixelGrid grid)
    {
        var alpha = Alpha * _groupAlpha;
        if (_vertexCount == 0 || alpha <= 0) return;
        var world = PlaceToPaint(grid);
        if (_mask is not null
            && !_mask.MayShow(new Bounds(new Vector3((_min + _max) / 2, 0), new Vector3((_max - _min) / 2, 0)).Transformed(world))) return;
        var look = new Look(Material.OrNull() ?? DefaultMaterial, MainTexture.OrNull(), _mask?.Values);
        batcher.Add(look, _vertices.AsSpan(0, _vertexCount), _indices ?? MeshBuilder.QuadIndices(_vertexCount / 4), world, alpha);
    }

    private protected virtual Matrix4x4 PlaceToPaint(in PixelGrid grid) => Transform.World;

    /// <summary>
    /// Called when the clip rectangle from the masks above changes. It is in canvas units from the root canvas's pivot; valid is false
    /// when no mask is left.
    /// </summary>
    protected internal virtual void SetClipRect(Rect rect, bool valid) { }
}
