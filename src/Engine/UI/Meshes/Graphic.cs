using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.UI.Meshes;

/// <summary>Something that a canvas shows: a mesh over the rectangle, built anew only when something in it changed.</summary>
public abstract class Graphic : UIPart
{
    static readonly MeshBuilder s_builder = new();
    static Material? s_material;

    Vertex[] _vertices = [];
    int[]? _indices;                    // null: all quads
    int _vertexCount;
    Vector2 _min, _max;                 // around the mesh
    bool _isDirty;

    [Setting] public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>What graphics have that name none.</summary>
    public static Material DefaultMaterial => s_material ??= new Material(Shader.Require("UI/Default")) { Name = "UI-Default" };

    /// <summary>Null is the one above.</summary>
    [Setting] public Material? Material { get; set; }

    /// <summary>Whether pointers hit it.</summary>
    [Setting]
    public bool RaycastTarget
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CanvasTree.Changed();
        }
    } = true;

    /// <summary>How much narrower than the rectangle the area is that pointers hit: left, bottom, right, top. Negative widens it.</summary>
    [Setting] public Vector4 RaycastPadding { get; set; }

    /// <summary>Multiplies the alpha of all that is drawn, without building anything anew.</summary>
    [Setting] public float Alpha { get; set; } = 1;

    /// <summary>The nearest one above; null where there is none, and nothing is shown.</summary>
    public Canvas? Canvas => Canvas.Above(Transform);

    /// <summary>What the vertices' texture coordinates mean; null is plain white.</summary>
    public virtual Texture? MainTexture => null;

    /// <summary>What comes from above, as CanvasTree last found it.</summary>
    internal RectMask? Mask { get; set; }
    internal float GroupAlpha { get; set; } = 1;

    /// <summary>The state of the mask that SetClipRect last told of.</summary>
    internal (RectMask? Mask, int Version) SeenClip { get; set; }

    // ---- changes

    /// <summary>Called each time the graphic is marked, within the call that marks it; listeners may change the graphic.</summary>
    public event Action? VerticesDirtied;

    /// <summary>Everything about it may have changed.</summary>
    public virtual void SetAllDirty() => SetVerticesDirty();

    /// <summary>Its mesh is built anew at the end of this frame.</summary>
    public void SetVerticesDirty()
    {
        if (!IsOn) return;
        Renew();
        VerticesDirtied?.Invoke();
    }

    /// <summary>For setters of what the mesh shows.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetVerticesDirty();
    }

    /// <summary>The same without a word to anybody: only what the mesh refers to has changed.</summary>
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
            Log.Error("ui", $"'{SceneObject.Path}' has two graphics, {other.GetType().Name} and {GetType().Name}: only the last one shows. Give each an object of its own");
        RectTransform.Graphic = this;
        CanvasTree.Changed();
        SetAllDirty();
    }

    protected override void OnDisable()
    {
        _isDirty = false;
        if (ReferenceEquals(RectTransform.Graphic, this)) RectTransform.Graphic = null;
        CanvasTree.Changed();
    }

    // ---- pointers

    /// <summary>Whether a point of the rectangle counts, in its own space.</summary>
    internal virtual bool IsHitAt(Vector2 point) => true;

    // ---- the mesh

    internal void Rebuild()
    {
        if (!_isDirty) return;
        _isDirty = false;
        UpdateGeometry();
    }

    /// <summary>Builds the mesh and lets the object's modifiers change it.</summary>
    protected virtual void UpdateGeometry()
    {
        s_builder.Clear();
        OnPopulateMesh(s_builder);
        for (var i = 0; !IsDestroyed && i < SceneObject.Components.Count; i++)
            if (SceneObject.Components[i] is IMeshModifier modifier) modifier.ModifyMesh(s_builder);
        Keep(s_builder);
    }

    /// <summary>One quad in the graphic's colour, unless something else is wanted. An empty mesh is fine.</summary>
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
        else for (var i = 0; i < vertices.Length; i += 4)
        {
            // Texts have quads without size for all that can't be seen.
            if (vertices[i].Position == vertices[i + 2].Position) continue;
            vertices.Slice(i, 4).CopyTo(_vertices.AsSpan(_vertexCount));
            _vertexCount += 4;
        }
        (_min, _max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref readonly var vertex in _vertices.AsSpan(0, _vertexCount))
        {
            var point = new Vector2(vertex.Position.X, vertex.Position.Y);
            (_min, _max) = (Vector2.Min(_min, point), Vector2.Max(_max, point));
        }
    }

    // ---- drawing

    internal void Paint(Painter painter, Canvas canvas)
    {
        var alpha = Alpha * GroupAlpha;
        if (_vertexCount == 0 || alpha <= 0) return;
        var world = PlaceToPaint(canvas);
        if (Mask != null && !Mask.MayShow(new Bounds(new Vector3((_min + _max) / 2, 0), new Vector3((_max - _min) / 2, 0)).Transformed(world))) return;
        var look = new Look(Material.IsAlive() ? Material : DefaultMaterial, MainTexture ?? Texture.White, Mask?.Values);
        var target = painter.Triangles(look, _vertexCount, _indices ?? MeshBuilder.QuadIndices(_vertexCount / 4));
        _vertices.AsSpan(0, _vertexCount).CopyTo(target);
        foreach (ref var vertex in target) vertex.Position = Vector3.Transform(vertex.Position, world);
        if (alpha >= 1) return;
        foreach (ref var vertex in target) vertex.Color.A = (byte)(vertex.Color.A * alpha + 0.5f);
    }

    private protected virtual Matrix4x4 PlaceToPaint(Canvas canvas) => Transform.World;

    /// <summary>A mask above it shows another part of the canvas: in canvas units, from the root canvas's pivot. Not valid: no mask is left.</summary>
    protected internal virtual void SetClipRect(Rect rect, bool valid) { }
}
