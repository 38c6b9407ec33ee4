using Engine.Lua;
using Engine.Rays;

namespace Client.UI.Framework.Handlers;

/// <summary>What scripts see of the input handlers and of the scene camera.</summary>
[LuaClasses(typeof(OnClickHandle), typeof(OnClickHandle.Trigger), typeof(OnPressHandle), typeof(OnDragHandle), typeof(OnUIEventHandle))]
[LuaClasses(typeof(OnClickPolyHandle), typeof(OnSceneEventHandle), typeof(SceneCamera), typeof(SceneCamera.Touch), typeof(RayHit))]
[LuaClasses(typeof(MouseOrTouch), typeof(ControlScheme), typeof(ClickNotification), Under = nameof(SceneCamera))]
[LuaClasses(typeof(Form), typeof(FormParam), typeof(RewardForm), typeof(UIMsgPlugin))]
static partial class HandlerClasses;
