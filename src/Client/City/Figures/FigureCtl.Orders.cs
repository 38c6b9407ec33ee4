using System.Collections;
using System.Numerics;
using Client.App;
using Client.City.Paths;
using Client.Common;
using Engine.Objects;
using Engine.Tweens;

namespace Client.City.Figures;

// What the managers tell a figure.
abstract partial class FigureCtl
{
    /// <summary>A new route with at most this many points counts as a sign that the figure is shut in.</summary>
    const int ShortRoute = 5;

    /// <summary>The figure's own path list, emptied, for a manager to fill and hand back.</summary>
    public List<PathPoint> GetClearPathList()
    {
        m_path.Clear();
        return m_path;
    }

    /// <summary>Begins a wander or loaf walk. With restart, the figure asks for the next one after idling.</summary>
    public void WalkToTarget(List<PathPoint> path, float speed, bool restart, bool ignore_diagonal, float idle_time)
    {
        if (m_keep_idle_state) return;
        BeginWalk(path, WalkState.Walk);
        Speed = speed;
        m_need_restart = restart;
        m_ignore_diagonal = ignore_diagonal;
        m_idle_time = idle_time;
    }

    /// <summary>Begins a run. At its end the figure faces faceToPos, and the callback gets the final cell.</summary>
    public void WorkerToTarget(
        Vector3 faceToPos, List<PathPoint> path, float speed, Callback<int, int>? callback, bool restart, bool ignore_diagonal,
        WalkState? run_state = null)
    {
        BeginWalk(path, run_state ?? WalkState.Run);
        mFaceToPos = faceToPos;
        m_last_grid = null;
        m_walk_move_end_time = 0;
        Speed = speed;
        move_end_callback = callback;
        m_need_restart = restart;
        m_ignore_diagonal = ignore_diagonal;
    }

    /// <summary>Gives a wanderer its next route.</summary>
    public void Restart(List<PathPoint> path)
    {
        BeginWalk(path, WalkState.Walk);
        if (path.Count <= ShortRoute) needChangeStartPoint = true;
    }

    /// <param name="idle_callback">Called whenever a loaf walk has ended.</param>
    public void WorkerInit(float speed, bool restart, bool ignore_diagonal, float idle_time, WalkState state, Callback? idle_callback)
    {
        State = state;
        Speed = speed;
        m_loaf_about_speed = speed;
        m_is_worker = true;
        m_need_restart = restart;
        m_ignore_diagonal = ignore_diagonal;
        m_idle_time = idle_time;
        idle_start_callback = idle_callback;
        m_last_grid = null;         // or a figure that has walked before would jump back to its last step, and wander from there
    }

    public void TeleportToPos(Vector3 pos)
    {
        Tween.KillAllOf(Transform);
        (Transform.LocalPosition, m_current_grid) = (pos, GridCell.At(pos));
    }

    public void TeleportToGrid(Vector3 pos) => TeleportToPos(pos);

    public void FaceTo(Vector3 face_pos)
    {
        (mFaceToPos, m_move_end_face_pos) = (face_pos, null);
        m_npc_model?.CheckDirection(face_pos);
    }

    /// <summary>Releases a held figure, drops its run, and asks for a loaf walk.</summary>
    public void Rest(float speed, float idle_time, bool ignore_diagonal)
    {
        Speed = speed;
        m_idle_time = idle_time;
        m_ignore_diagonal = ignore_diagonal;
        State = WalkState.Idle;
        m_run_end_state = WalkState.Idle;
        m_move_end_face_pos = null;
        move_end_callback = null;
        needStop = false;
        LoafAbout();
    }

    public void LoafAbout()
    {
        MsgManager.Broadcast(LoafKey, _loafRequest ??= new Hashtable { ["trans"] = Transform });
        m_walk_move_end_time = 0;
        SetPathActive(false);
    }

    /// <summary>Holds the figure where it is.</summary>
    public void Stop()
    {
        Tween.KillAllOf(Transform);
        SetPathActive(false);
        (State, needStop) = (WalkState.Idle, true);
    }

    /// <summary>Holds the figure once its present step is over.</summary>
    public void CitizenStop() => (needStop, move_end_callback) = (true, null);

    /// <summary>A citizen stays where its run ends.</summary>
    public void CitizenStart() => (m_is_citizen, needStop) = (true, false);

    /// <summary>Removes the model and holds the figure.</summary>
    public void UnInit()
    {
        (m_npc_model as Component)?.DestroyNow();
        (m_npc_model, needStop) = (null, true);
        Tween.KillAllOf(Transform);
    }

    void BeginWalk(List<PathPoint> points, WalkState state) => (m_path, m_path_Index, State, _walks) = (points, -1, state, _walks + 1);

    // ---- the same for the cells of the legacy grids

    public void WalkToTarget(LinkedList<PathBlockNode> path, float speed, bool restart, bool ignore_diagonal, float idle_time) =>
        WalkToTarget(PointsOf(path), speed, restart, ignore_diagonal, idle_time);

    public void WorkerToTarget(
        Vector3 faceToPos, LinkedList<PathBlockNode> path, float speed, Callback<int, int>? callback, bool restart, bool ignore_diagonal,
        WalkState? run_state = null) =>
        WorkerToTarget(faceToPos, PointsOf(path), speed, callback, restart, ignore_diagonal, run_state);

    public void Restart(LinkedList<PathBlockNode> path) => Restart(PointsOf(path));

    public void SetPath(LinkedList<PathBlockNode> nodes) => SetPath(PointsOf(nodes));

    public void TeleportToGrid(PathBlockNode node) => TeleportToPos(node.Pos);

    static List<PathPoint> PointsOf(LinkedList<PathBlockNode> nodes) =>
        [.. nodes.Select(node => new PathPoint(new GridCell(node.x, node.y), node.Pos))];
}
