using System.Numerics;

namespace ZorvGame;

// Running and turning.
sealed partial class CViewCreature
{
    const float BlendSeconds = 0.5f, TurnSeconds = 0.2f;

    /// <summary>A model that stops further than this from the logic's position still goes there. A walker always stops nearer.</summary>
    const float StopTolerance = 0.5f;

    /// <summary>The way of a creature whose move is held up, as by a wall. It has no row in s_moveBlends, so the creature stands.</summary>
    const MoveEnum Nowhere = (MoveEnum)(-1);

    /// <summary>The animator's floats "sideslip" (x) and "forward" (y) for each MoveEnum: front, left, right, back.</summary>
    static readonly (Vector2 Free, Vector2 InCombat)[] s_moveBlends =
    [
        (new(0, 5), new(0, 3.5f)),
        (new(-3.6f, 0), new(-3, 0)),
        (new(3.6f, 0), new(3, 0)),
        (new(0, -3.48f), new(0, -3)),
    ];

    static readonly Vector2 s_sprintBlend = new(0, 6.5f);

    public eMTState m_state;

    /// <summary>A move as fast as a dash has stopped, and the model has yet to arrive.</summary>
    bool _isArriving;

    /// <summary>The row of s_moveBlends that plays; null while the creature stands, sprints or has no blend.</summary>
    MoveEnum? _blendRow;
    bool _isInCombat;

    Quaternion m_rotateCurQua = Quaternion.Identity, m_rotateDestQua = Quaternion.Identity;
    float m_rotateTime, m_rotateCurTime;
    bool m_bRotateing;

    /// <param name="plyaAni">If false, the creature slides without an animation, as when it is pushed.</param>
    public void PlayMove(MoveEnum moveEnum, bool isInCombat, bool isSprint, bool plyaAni)
    {
        m_state = eMTState.Move;
        _isArriving = false;
        if (!plyaAni || GetEnt() is not { } model) return;
        if (m_bMaster && !model.IsValid) model.masterNeedCache = true;
        if (!model.HasAnimatorBlendTree)
        {
            model.PlayAnima(SMtCreatureAnima.ANIMA_RUN);
            return;
        }
        model.EnableMix(true);
        _isInCombat = isInCombat;
        _blendRow = null;
        if (isSprint) Blend(model, s_sprintBlend);
        else BlendRow(model, m_bMaster ? RelativeMove(model) : moveEnum);
    }

    public void PlayMoveStop(bool isInCombat)
    {
        var hasMoved = m_state == eMTState.Move;
        m_state = eMTState.Idle;
        _blendRow = null;
        _isArriving = GetEnt(0) is { } entity && entity.GetActive() && Vector3.Distance(entity.GetPos(), GetPos()) > StopTolerance;
        if (GetEnt() is not { } model) return;
        model.masterNeedCache = false;
        if (model.HasAnimatorBlendTree)
        {
            model.EnableMix(false);
            Blend(model, Vector2.Zero);
        }
        else model.SetBool("run", false);
        if (hasMoved && CheckState(eMTShowState.Win)) Cheer(model);
    }

    public void PlayIdle() => m_state = eMTState.Idle;

    /// <summary>Moves the model one frame along with the logic's position.</summary>
    public void _UpdateMove(float time, float deltaTime)
    {
        var entity = GetEnt(0);
        _UpdateMove(time, deltaTime, entity, GetMoveInfo(0));
        if (!m_bMaster || _blendRow == null || entity is not BattleEntity model) return;
        var row = RelativeMove(model);
        if (row != _blendRow) BlendRow(model, row);
    }

    /// <summary>Takes the model on to where the logic has stopped, at the pace of the last move.</summary>
    void Arrive(NewEntity entity, float deltaTime)
    {
        var way = GetPos() - entity.GetPos();
        var step = GetSpeed() * deltaTime;
        _isArriving = way.Length() > step;
        entity.SetPos(_isArriving ? entity.GetPos() + Facing.Unit(way) * step : GetPos());
    }

    /// <summary>
    /// Where the creature goes, as seen from its model. The controlled hero faces his target whichever way he runs, and his move commands
    /// name only the direction of the stick on the screen.
    /// </summary>
    MoveEnum RelativeMove(BattleEntity model)
    {
        if (!Facing.IsDirection(GetDir())) return Nowhere;
        var local = Vector3.Transform(GetDir(), Quaternion.Conjugate(model.GetRotateQua()));
        if (Math.Abs(local.X) > Math.Abs(local.Z)) return local.X > 0 ? MoveEnum.eRight : MoveEnum.eLeft;
        return local.Z < 0 ? MoveEnum.eBack : MoveEnum.eFront;
    }

    void BlendRow(BattleEntity model, MoveEnum row)
    {
        _blendRow = row;
        var blends = (uint)row < (uint)s_moveBlends.Length ? s_moveBlends[(int)row] : default;
        Blend(model, _isInCombat ? blends.InCombat : blends.Free);
    }

    static void Blend(BattleEntity model, Vector2 point)
    {
        model.SetFloat("forward", point.Y, BlendSeconds);
        model.SetFloat("sideslip", point.X, BlendSeconds);
    }

    /// <summary>Turns at once, and ends a turn that is under way. The zero vector is ignored.</summary>
    public void DirectRotate(Vector3 dir)
    {
        if (!Facing.IsDirection(dir)) return;
        m_bRotateing = false;
        GetEnt(0)?.SetRot(Facing.Along(dir));
    }

    /// <summary>Turns over this many seconds. The zero vector is ignored.</summary>
    public void StartRotate(Vector3 dir, float time)
    {
        if (!Facing.IsDirection(dir) || GetEnt(0) is not { } entity) return;
        m_rotateCurQua = entity.GetRotateQua();
        m_rotateDestQua = Facing.Along(dir);
        m_rotateTime = time;
        m_rotateCurTime = 0;
        m_bRotateing = true;
    }

    void _UpdateRotate(NewEntity entity, float deltaTime)
    {
        if (!m_bRotateing) return;
        m_rotateCurTime += deltaTime;
        m_bRotateing = m_rotateCurTime < m_rotateTime;
        entity.SetRot(m_bRotateing ? Quaternion.Slerp(m_rotateCurQua, m_rotateDestQua, m_rotateCurTime / m_rotateTime) : m_rotateDestQua);
    }
}
