using System.Numerics;
using Client.UI.Facade;
using Engine;
using Engine.Objects;
using Engine.Particles;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>
/// An entity that is moved and turned by tweens, and hidden by deactivating its object. Its owner constructs it and
/// calls Load; EntityMgr never makes one.
/// </summary>
sealed class CardBattleEntity : NewEntity
{
    /// <summary>
    /// Fast takes the shortest way. FastBeyond360 turns to the angles as given, even past a full turn. Add turns by them.
    /// </summary>
    public enum RotateMode { Fast, FastBeyond360, Add }

    /// <summary>With Ignore the object keeps its rotation; otherwise it looks along its path, either fully or only by its yaw.</summary>
    public enum PathMode { Ignore, Full3D, Level }

    Action<NewEntity>? _waiting;
    Tween _move, _turn;

    public List<ParticleEmitter> ParticleSystemList { get; } = [];

    /// <summary>Runs the callback when the entity has loaded, which may be at once.</summary>
    public void AddLoadCallBack(Action<NewEntity> call_back)
    {
        if (IsInited()) call_back(this);
        else _waiting += call_back;
    }

    /// <param name="snapping">Rounds each position to whole units.</param>
    public void DoMove(Vector3 target_pos, float time, Action? complete_callback = null, bool snapping = false)
    {
        _move.Kill();
        _move = Tween.Of(this, static e => e.GetPos(), (e, pos) => e.SetPos(snapping ? Vector3.Round(pos) : pos), target_pos, time);
        if (complete_callback != null) _move.OnComplete(complete_callback);
    }

    public void DoRotate(Vector3 endValue, float duration, Action? complete_callback = null, RotateMode mode = RotateMode.Fast)
    {
        _turn.Kill();
        var goal = mode == RotateMode.Add ? GetRotate() + endValue : endValue;
        _turn = mode == RotateMode.Fast
            ? Tween.Of(this, static e => e.GetRotateQua(), static (e, rotation) => e.SetRot(rotation), Maths.FromEuler(goal), duration)
            : Tween.Of(this, static e => e.GetRotate(), static (e, angles) => e.SetDirection(angles), goal, duration);
        if (complete_callback != null) _turn.OnComplete(complete_callback);
    }

    /// <summary>Starts once the entity has loaded, and hands the tween to the callback. gizmoColor is ignored.</summary>
    public void DoPath(Vector3[] path, float duration, PathKind pathType = PathKind.Linear, Action<Tween>? do_path_callback = null,
        PathMode pathMode = PathMode.Ignore, int resolution = 10, Color? gizmoColor = null) => AddLoadCallBack(_ =>
    {
        if (m_transform == null) return;
        _move.Kill();
        _move = m_transform.TweenAlong(path, duration, pathType, Math.Max(resolution, 1)).OnUpdate(() => FollowPath(pathMode));
        do_path_callback?.Invoke(_move);
    });

    void FollowPath(PathMode mode)
    {
        var step = m_transform!.Position - m_entityInfo.m_vPos;
        if (mode == PathMode.Level) step.Y = 0;
        if (mode != PathMode.Ignore && Facing.IsDirection(step)) m_transform.LookAt(m_transform.Position + step);
        m_entityInfo.m_vPos = m_transform.Position;
        m_entityInfo.m_vRotate = m_transform.Euler;
    }

    public void KillTween()
    {
        _move.Kill();
        _turn.Kill();
    }

    public void AddToPool()
    {
        KillTween();
        _waiting = null;
        SetShow(false);
    }

    public override void SetShow(bool bActive, bool bStop = false)
    {
        m_entityInfo.m_active = bActive;
        if (m_object != null) m_object.Active = bActive;
    }

    /// <summary>Unlike other entities, this one keeps its place in the world.</summary>
    public override void SetParent(Transform? parent, bool bResetAngle = true)
    {
        if (parent == null) return;
        m_entityInfo.m_parent = parent;
        if (m_transform == null) return;
        m_transform.SetParent(parent);
        m_transform.LocalScale = Vector3.One;
        if (bResetAngle) m_transform.LocalRotation = Quaternion.Identity;
    }

    public override void SetLayer(int layer)
    {
        m_entityInfo.m_ilayer = layer;
        if (m_transform != null) ZVUI.SetLayer(layer, m_transform);
    }

    public override void Destroy()
    {
        KillTween();
        _waiting = null;
        ParticleSystemList.Clear();
        base.Destroy();
    }

    protected override void UpdateBaseInfo(Resource resource)
    {
        base.UpdateBaseInfo(resource);
        if (m_object != null && ParticleSystemList.Count == 0) m_object.GetAllBelow(ParticleSystemList, activeOnly: false);
    }

    protected override void OnInited()
    {
        base.OnInited();
        var waiting = _waiting;
        _waiting = null;
        waiting?.Invoke(this);
    }
}
