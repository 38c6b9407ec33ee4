using Engine;
using Engine.Objects;

namespace Client.Tools.Editors.Previews;

/// <summary>Makes its object and all below it the waypoints of FlyCam.</summary>
sealed class WaypointCam : Behaviour
{
    public static List<Transform> waypoints { get; } = [];

    [Setting] public Color WaypointsColor { get; set; } = Color.White;

    /// <summary>Whether a line shows the round.</summary>
    [Setting] public bool draw { get; set; }

    protected override void Awake()
    {
        waypoints.Clear();
        SceneObject.GetAllBelow(waypoints);
        if (draw)
            DebugLine.Add(SceneObject, WaypointsColor, 0.02f, loops: true).Points = [.. waypoints.Select(static point => point.Position)];
    }

    protected override void OnDestroy() => waypoints.RemoveAll(point => point == null || point.IsBelow(Transform));
}
