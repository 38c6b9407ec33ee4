using System.Numerics;
using Client.WorldMap;

namespace Client.City.Figures;

// The line that shows the rest of a run.
abstract partial class FigureCtl
{
    RTSBattlePath? path;

    /// <summary>The last route point that the figure has passed, and the length of the route up to there.</summary>
    Vector3 m_last_point;
    float m_has_move_distance, m_path_total_distance;

    public void SetPathComponent(RTSBattlePath? line)
    {
        path = line;
        path?.SetPathSegment(1);
    }

    public void SetPathActive(bool active)
    {
        if (path == null) return;
        path.SceneObject.Active = active;
        if (active) OnPathActive();
    }

    /// <summary>Gives the line a route from the figure through these points, or through the figure's own path.</summary>
    public void SetPath(List<PathPoint>? points = null)
    {
        if (path == null) return;
        path.SetWayPoint([Transform.Position,
            .. (points ?? m_path).Select(PlaceOf).Select(place => Transform.Parent?.ToWorld(place) ?? place)]);
    }

    /// <summary>The length of the way from the figure through these points.</summary>
    public float LengthOf(List<PathPoint> points)
    {
        var length = 0f;
        var from = Transform.LocalPosition;
        foreach (var point in points)
        {
            var to = PlaceOf(point);
            length += Vector3.Distance(from, to);
            from = to;
        }
        return length;
    }

    void OnPathActive()
    {
        m_last_point = Transform.LocalPosition;
        m_has_move_distance = 0;
        m_path_total_distance = LengthOf(m_path);
    }

    void NotePassed(Vector3 place)
    {
        m_has_move_distance += Vector3.Distance(m_last_point, place);
        m_last_point = place;
    }

    void ShowProgress()
    {
        if (path == null || !path.SceneObject.ActiveInHierarchy) return;
        var travelled = m_has_move_distance + Vector3.Distance(Transform.LocalPosition, m_last_point);
        path.SetGradientAlpha(m_path_total_distance > 0 ? travelled / m_path_total_distance : 1, alpha: 0, start_alpha: 0, end_alpha: 1);
        var at = Transform.Position;
        path.SetStartPointPosition(at.X, at.Y, at.Z);
    }
}
