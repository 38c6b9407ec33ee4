using Engine.Lua;

namespace Client.UI.Framework.Motions;

/// <summary>What scripts see of the motions and the tweening components.</summary>
[LuaClasses(typeof(ZVTweenExtend.Tween), typeof(ZVTweenExtend.Motion), typeof(ZVTweenExtend.SmoothType), typeof(ZVTweenExtend.PosType),
    typeof(ZVTweenExtend.Sequence), typeof(ZVTweenExtend.Spawn), typeof(ZVTweenExtend.Repeat),
    typeof(ZVTweenExtend.CallFunc), typeof(ZVTweenExtend.Progress), typeof(ZVTweenExtend.Move), Under = nameof(ZVTweenExtend))]
[LuaClasses(typeof(cctween.Tween), typeof(cctween.Motion), typeof(cctween.SmoothType), typeof(cctween.PosType),
    typeof(cctween.ccBezierConfig),
    typeof(cctween.Sequence), typeof(cctween.Spawn), typeof(cctween.Repeat), typeof(cctween.Callback), typeof(cctween.Delay),
    typeof(cctween.Progress),
    typeof(cctween.Alpha2D), typeof(cctween.Alpha3D), typeof(cctween.Bezier), typeof(cctween.Jump), typeof(cctween.Move),
    typeof(cctween.Rotate), typeof(cctween.Scale), Under = nameof(cctween))]
[LuaClasses(typeof(ZVCurveMove), typeof(ZVTweenLabel))]
static partial class MotionClasses;
