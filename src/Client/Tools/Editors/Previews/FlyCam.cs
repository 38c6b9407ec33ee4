/*
 * Steers towards the current waypoint a little in each step, but moves along the object's own
 * forward direction, which is what bends the path. The waypoints are the static list that
 * WaypointCam fills in Awake; while it is empty, the object rests.
 */
using System.Numerics;
using Engine;
using Engine.Frames;
using Engine.Objects;

namespace Client.Tools.Editors.Previews;

/// <summary>Flies its object around the waypoints of WaypointCam, in wide curves.</summary>
sealed class FlyCam : Behaviour
{
    [Setting] public int currentWaypoint { get; set; }
    [Setting] public float rotateSpeed { get; set; } = 1;
    [Setting] public float moveSpeed { get; set; } = 10;

    /// <summary>A waypoint counts as reached from this distance.</summary>
    [Setting] public float magnitudeMax { get; set; } = 10;

    protected override void Step()
    {
        var points = WaypointCam.waypoints;
        if (points.Count == 0) return;
        // The list can be shorter than the index expects: 7 with 5 waypoints becomes 2.
        currentWaypoint %= points.Count;
        var way = points[currentWaypoint].Position - Transform.Position;
        var seconds = (float)Clock.Delta;
        // The cap keeps a slow frame from turning past the target: 0.5 seconds at speed 3 would
        // give 1.5.
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Maths.LookRotation(way, Vector3.UnitY),
            MathF.Min(seconds * rotateSpeed, 1));
        Transform.Position += Transform.Forward * moveSpeed * seconds;
        if (way.Length() < magnitudeMax) currentWaypoint = (currentWaypoint + 1) % points.Count;
    }
}
