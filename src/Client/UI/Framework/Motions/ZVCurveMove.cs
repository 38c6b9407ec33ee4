using System.Numerics;
using Client.Diagnostics;
using Client.Resources.Pools;
using Client.UI.Kit.Tweeners;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>Flies its object along a Bezier curve through world space, on real time, and then calls back.</summary>
sealed class ZVCurveMove : Behaviour
{
    const string CurveEffect = "UI_Effect/curve_move_cuver";

    /// <summary>The timing of all flights: the share of the way, by the share of the time. Flights are even until it has loaded.</summary>
    static AnimationCurve? m_curve;

    /// <summary>The way, sampled 200 times for each second of the flight.</summary>
    readonly List<Vector3> point = [];

    AnimationCurve _timing = ZVTweener.DefaultAnimationCurve;
    float m_duration;
    double m_begin_time;
    Action? m_end_callback;

    public ZVCurveMove() => NeedsStep = false;

    /// <summary>Forgets the timing, so that a reload brings a new one.</summary>
    internal static void UnInit() => m_curve = null;

    internal int point_num => point.Count;

    /// <summary>Starts a flight, in place of one that is under way. The points are the curve's control points.</summary>
    public void Begin(Vector3[]? poss, float duration, Action? callback)
    {
        if (poss is not { Length: >= 2 })
        {
            Debuger.LogError("point not enough, can't start!!!!!!!!");
            return;
        }

        point.Clear();
        var count = 2 * (int)(duration * 100);
        for (var i = 0; i < count - 1; i++) point.Add(Maths.Bezier(poss, (float)i / (count - 1)));
        point.Add(poss[^1]);

        if (m_curve is null) LoadCurve();
        if (m_curve is not null) _timing = m_curve;
        m_duration = duration;
        m_begin_time = Clock.RealTime;
        m_end_callback = callback;
        NeedsStep = true;
    }

    /// <summary>Leaves the object where it is, and doesn't call back.</summary>
    public void Stop() => NeedsStep = false;

    /// <summary>Shows the end of a flight, and calls back in the next frame, if it may. Returns whether it will.</summary>
    internal bool EndSoon(bool callsBack)
    {
        if (!NeedsStep) return false;
        Stop();
        Transform.Position = point[^1];
        if (!callsBack || m_end_callback == null) return false;
        Tween.Call(this, m_end_callback);
        return true;
    }

    protected override void Step()
    {
        var share = point_num == 1 ? float.MaxValue : (float)(Clock.RealTime - m_begin_time) / m_duration;
        var index = Math.Max((int)(_timing.Evaluate(share) * point_num), 0);            // a curve may dip below its start
        if (index < point_num - 1 && share < MathF.Max(_timing.End, 1))
        {
            Transform.Position = point[index];
            return;
        }
        Stop();
        Transform.Position = point[^1];
        m_end_callback?.Invoke();
    }

    void LoadCurve()
    {
        ResMgr.SetWhiteList(POOL_TYPE.Effect, ResMgr.StringToLower(CurveEffect), true);
        ResMgr.LoadEffect(CurveEffect, static (_, carrier) =>
        {
            m_curve = carrier?.Get<KitTweenPosition>()?.Curve;
            carrier?.SceneObject.DestroyNow();
        }, null, SceneObject);
    }
}
