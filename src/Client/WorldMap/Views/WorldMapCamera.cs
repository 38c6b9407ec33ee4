using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Views;

/// <summary>
/// Tells scripts what the map's camera sees; they move it themselves. Each answer casts rays onto the ground (PressRoot), and is in the
/// space of the camera's parent. The camera must not be turned about the vertical.
/// </summary>
sealed class WorldMapCamera : Component
{
    /// <summary>The cells by which the view zone is widened on each side.</summary>
    const int ExtraBounds = 1;

    /// <summary>Map cells for each unit.</summary>
    const int World2MapCoordsRatio = Cells.ZVMapUtil.CellsPerUnit;

    int MapCoordsXMax, MapCoordsYMax;
    Camera? _cam;

    /// <summary>A value that scripts keep here.</summary>
    [Setting] public float cameraScaleRate;

    /// <summary>
    /// The ground's collider. It should reach far beyond the map: where a ray misses it, the view zone reaches to the map's edge.
    /// </summary>
    [Setting] public Transform? PressRoot { get; set; }

    [Setting] public int LayerMask { get; set; } = -1;

    public Camera? Cam
    {
        get
        {
            if (_cam == null) _cam = Get<Camera>();
            return _cam;
        }
    }

    static int W => Screen.Width;
    static int H => Screen.Height;

    public int ViewZoneMapCoordsXMin => LowerEdge(Local(1, H - 1)?.X, MapCoordsXMax);
    public int ViewZoneMapCoordsXMax => UpperEdge(Local(W - 1, H - 1)?.X, MapCoordsXMax);
    public int ViewZoneMapCoordsYMin => LowerEdge(Local(1, 1)?.Z, MapCoordsYMax);
    public int ViewZoneMapCoordsYMax => UpperEdge(Local(1, H - 1)?.Z, MapCoordsYMax);

    public RectInt ViewZoneMapCoordsRect
    {
        get
        {
            var x = ViewZoneMapCoordsXMin;
            var y = ViewZoneMapCoordsYMin;
            return new RectInt(x, y, ViewZoneMapCoordsXMax - x, ViewZoneMapCoordsYMax - y);
        }
    }

    /// <summary>The ground between the screen's lower left and upper right corners, with a margin on all sides but the right.</summary>
    public Rect ViewZoneWorldPosRect
    {
        get
        {
            const float Margin = 0.1f;
            var near = Local(0, 0) ?? default;
            var far = Local(W, H) ?? default;
            return new Rect(near.X - Margin, near.Z - Margin, far.X - near.X + Margin, far.Z - near.Z + 2 * Margin);
        }
    }

    /// <summary>The ground between the same corners, in world space and without a margin.</summary>
    public Rect WorldPosRect
    {
        get
        {
            var near = Hit(0, 0) ?? default;
            var far = Hit(W, H) ?? default;
            return Rect.FromEdges(near.X, near.Z, far.X, far.Z);
        }
    }

    /// <summary>The camera's offset from the ground point that it looks at.</summary>
    public Vector3 CameraLookingOffset =>
        new(0, Transform.LocalPosition.Y, -Transform.LocalPosition.Y / MathF.Tan(Transform.LocalEuler.X * Maths.DegreesToRadians));

    // How far scripts keep the looked-at point from the map's edges.
    public float CameraConstrainOffsetXMin => ((Local(W, 0)?.X ?? float.MinValue) - (Local(0, 0)?.X ?? float.MinValue)) / 2;
    public float CameraConstrainOffsetXMax => -CameraConstrainOffsetXMin;
    public float CameraConstrainOffsetZMin => ((Local(W / 2f, H / 2f)?.Z ?? float.MaxValue) - (Local(W / 2f, 0)?.Z ?? float.MinValue)) / 2;
    public float CameraConstrainOffsetZMax => ((Local(W / 2f, H / 2f)?.Z ?? float.MinValue) - (Local(W / 2f, H)?.Z ?? float.MaxValue)) / 2;

    /// <summary>The world point of the ground under a screen point, or zero.</summary>
    public Vector3 GetRayCastHitPos(Vector2 screenPos) => Hit(screenPos.X, screenPos.Y) ?? default;

    public void SetMaxMapCoords(int max_x, int max_y)
    {
        MapCoordsXMax = max_x;
        MapCoordsYMax = max_y;
    }

    static int LowerEdge(float? local, int max) => (int)MathF.Floor(Limit((local * World2MapCoordsRatio - ExtraBounds) ?? 0, max));

    static int UpperEdge(float? local, int max) => (int)MathF.Ceiling(Limit((local * World2MapCoordsRatio + ExtraBounds) ?? max, max));

    static float Limit(float cell, int max) => MathF.Max(0, MathF.Min(cell, max));

    Vector3? Local(float x, float y) => Hit(x, y) is { } point ? Transform.Parent?.ToLocal(point) ?? point : null;

    Vector3? Hit(float x, float y)
    {
        if (Cam is not { } camera) return null;
        var hits = ZVUI.GetRaycastHitListNonAlloc(camera, new Vector3(x, y, 0), out var count, LayerMask);
        for (var i = 0; i < count; i++)
            if (hits[i].Collider!.Transform == PressRoot) return hits[i].Point;
        return null;
    }
}
