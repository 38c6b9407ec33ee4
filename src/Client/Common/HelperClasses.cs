using Client.Common.Behaviours;
using Engine.Lua;

namespace Client.Common;

/// <summary>The helper classes that scripts can use.</summary>
[LuaClasses(typeof(Util), typeof(GameUtil), typeof(Coord), typeof(RectInt))]
[LuaClasses(typeof(CameraExtend), typeof(TransformExtend), typeof(VectorExtend))]
[LuaClasses(typeof(BehaviourEventCallback), typeof(ColliderTriggerListener), typeof(Follow), typeof(ZVAnimatorEvent))]
static partial class HelperClasses;
