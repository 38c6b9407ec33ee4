using Engine.Lua;

namespace Client.UI.Framework.Handlers;

/// <summary>What scripts see of the input handlers.</summary>
[LuaClasses(typeof(OnClickHandle), typeof(OnClickHandle.Trigger), typeof(OnPressHandle), typeof(OnDragHandle), typeof(OnUIEventHandle))]
[LuaClasses(typeof(Form), typeof(FormParam), typeof(RewardForm), typeof(UIMsgPlugin))]
static partial class HandlerClasses;
