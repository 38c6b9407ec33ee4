using System.Numerics;
using Engine.Devices;
using Engine.Drawing.Painting;
using Engine.Drawing.Pipeline;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>What a camera clears before it draws.</summary>
public enum ClearMode : byte { Color, Depth, Nothing }

/// <summary>Renders the view along its object's z axis to the screen or to a texture.</summary>
public sealed class Camera : Behaviour
{
    static readonly List<Camera> s_all = [];

    readonly Plane[] _sides = new Plane[6];

    /// <summary>The vertical field of view, in degrees.</summary>
    [Setting] public float FieldOfView { get; set; } = 60;

    /// <summary>
    /// The width for each height for which a perspective view is composed. A narrower picture shows as much from left to right, and more
    /// above and below. 0 keeps the height of the view in any picture.
    /// </summary>
    [Setting] public float LeastAspect { get; set; }

    [Setting] public bool Orthographic { get; set; }

    /// <summary>Half the height, in units of the world, that an orthographic camera shows.</summary>
    [Setting] public float Size { get; set; } = 5;
    [Setting] public float Near { get; set; } = 0.3f;
    [Setting] public float Far { get; set; } = 1000;

    /// <summary>Cameras of lower depth draw first.</summary>
    [Setting] public float Depth { get; set; }

    /// <summary>A bit for each layer that the camera draws.</summary>
    [Setting] public int CullingMask { get; set; } = -1;

    /// <summary>Stored for scripts; has no effect.</summary>
    [Setting] public int EventMask { get; set; } = -1;
    [Setting] public ClearMode Clear { get; set; }
    [Setting] public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f, 0);

    /// <summary>The part of the target that the camera draws on, in fractions from 0 to 1.</summary>
    [Setting] public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The texture to render into; null is the screen.</summary>
    [Setting] public RenderTexture? Target { get; set; }

    /// <summary>An overlay draws on the picture of the base cameras that list it, and nowhere else.</summary>
    [Setting] public bool IsOverlay { get; set; }

    /// <summary>Overlay cameras, drawn in this order on top of this camera's picture.</summary>
    [Setting] public List<Camera> Overlays { get; set; } = [];

    /// <summary>
    /// Marks the UI camera. It and the overlays after it draw at the window's resolution, after the stack's screen effects.
    /// </summary>
    [Setting] public bool DrawsUI { get; set; }

    /// <summary>Whether a base camera's stack gets post-processing, such as bloom.</summary>
    [Setting] public bool PostProcessing { get; set; }

    /// <summary>Null draws in the usual way.</summary>
    public ICameraRenderer? Renderer { get; set; }

    /// <summary>Called just before and just after a camera draws.</summary>
    public static event Action<Camera>? Drawing;
    public static event Action<Camera>? Drawn;

    /// <summary>The first active camera whose object has the tag "MainCamera".</summary>
    public static Camera? Main => s_all.Find(static c => c.SceneObject.Tag == Tag.MainCamera);

    /// <summary>All enabled cameras on active objects.</summary>
    public static IReadOnlyList<Camera> All => s_all;

    /// <summary>The size of the whole target in pixels; the viewport is a part of it.</summary>
    public Vector2 PictureSize => Target.IsAlive() ? new Vector2(Target.Width, Target.Height) : new Vector2(Screen.Width, Screen.Height);

    public float Aspect
    {
        get
        {
            var size = PictureSize * Viewport.Size;
            return size.Y > 0 ? size.X / size.Y : 1;
        }
    }

    public Matrix4x4 WorldToCamera
    {
        get
        {
            Matrix4x4.Invert(Maths.Compose(Transform.Position, Transform.Rotation, Vector3.One), out var view);
            return view;
        }
    }

    /// <summary>Maps camera space to clip space: -1 to 1 on all axes, with the near plane at -1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var depth = Far - Near;
            if (Orthographic)
                return new Matrix4x4(
                    1 / (Size * Aspect), 0, 0, 0,
                    0, 1 / Size, 0, 0,
                    0, 0, 2 / depth, 0,
                    0, 0, -(Far + Near) / depth, 1);
            var scale = 1 / Slope;
            return new Matrix4x4(
                scale / Aspect, 0, 0, 0,
                0, scale, 0, 0,
                0, 0, (Far + Near) / depth, 1,
                0, 0, -2 * Far * Near / depth, 0);
        }
    }

    /// <summary>Half the height seen at distance 1 in a perspective view.</summary>
    internal float Slope => MathF.Tan(FieldOfView * Maths.DegreesToRadians / 2) * MathF.Max(1, LeastAspect / Aspect);

    // ---- points: pixels of the whole picture or parts (0 to 1) of the viewport, from the lower left corner;
    // z is the distance from the camera's own plane along its view

    public Vector3 ScreenToViewport(Vector3 point)
    {
        var place = (new Vector2(point.X, point.Y) / PictureSize - Viewport.Min) / Viewport.Size;
        return new Vector3(place, point.Z);
    }

    public Vector3 ViewportToScreen(Vector3 point)
    {
        var place = (new Vector2(point.X, point.Y) * Viewport.Size + Viewport.Min) * PictureSize;
        return new Vector3(place, point.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var half = HalfSizeAt(point.Z);
        return ToWorld(new Vector3((point.X * 2 - 1) * half.X, (point.Y * 2 - 1) * half.Y, point.Z));
    }

    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point - Transform.Position, Quaternion.Inverse(Transform.Rotation));
        // Avoids a division by zero for points in the camera's own plane.
        var half = HalfSizeAt(MathF.Abs(seen.Z) < 1e-6f ? 1e-6f : seen.Z);
        return new Vector3((seen.X / half.X + 1) / 2, (seen.Y / half.Y + 1) / 2, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));

    public Vector3 WorldToScreen(Vector3 point) => ViewportToScreen(WorldToViewport(point));

    /// <summary>The ray through a screen point, starting on the near plane.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        var start = ScreenToWorld(new Vector3(point, Near));
        return new Ray(start, Vector3.Normalize(ScreenToWorld(new Vector3(point, Near + 1)) - start));
    }

    Vector2 HalfSizeAt(float distance)
    {
        var height = Orthographic ? Size : Slope * distance;
        return new Vector2(height * Aspect, height);
    }

    Vector3 ToWorld(Vector3 seen) => Transform.Position + Vector3.Transform(seen, Transform.Rotation);

    // ---- drawing

    /// <summary>Frustum culling: false only if the whole box lies outside one of the frustum's planes.</summary>
    internal bool MaySee(in Bounds box)
    {
        foreach (ref readonly var side in _sides.AsSpan())
            if (Plane.DotCoordinate(side, box.Center) + Vector3.Dot(Vector3.Abs(side.Normal), box.Extents) < 0) return false;
        return true;
    }

    /// <summary>
    /// Draws this camera now, even if it is disabled, without its overlays. It may be called between frames or from the Drawing event,
    /// but does nothing within another Render.
    /// </summary>
    public void Render() => CameraPass.DrawAlone(this);

    internal void RaiseDrawing() => Drawing?.Invoke(this);

    internal void RaiseDrawn() => Drawn?.Invoke(this);

    /// <summary>Prepares MaySee for the camera's current place, and returns the matrix from world to clip space.</summary>
    internal Matrix4x4 PrepareView()
    {
        var viewProjection = WorldToCamera * Projection;
        FindSides(viewProjection);
        return viewProjection;
    }

    /// <summary>Extracts the frustum's planes, with normals pointing inwards, from the view-projection matrix.</summary>
    void FindSides(in Matrix4x4 m)
    {
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        ReadOnlySpan<Vector4> sides = [w + x, w - x, w + y, w - y, w + z, w - z];
        for (var i = 0; i < sides.Length; i++) _sides[i] = new Plane(sides[i]);
    }

    protected override void OnEnable() => s_all.Add(this);

    protected override void OnDisable() => s_all.Remove(this);
}
