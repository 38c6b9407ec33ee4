using Client.UI.Framework.Models;
using Client.UI.Widgets.Joysticks;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Tabs;
using Engine.Lua;

namespace Client.UI.Widgets;

/// <summary>What scripts see of the canvas widgets.</summary>
[LuaClasses(typeof(ZVUILayerAdapter), typeof(ZVUILayerSortEntry))]
[LuaClasses(typeof(ZVUIEvent), typeof(ZVUIButtonScale), typeof(ZVUIEmptyButton), typeof(ZVUIOnPressHandle), typeof(ZVUIPassScrollEvent))]
[LuaClasses(typeof(ZVUILayout), typeof(ZVUILayout.Align), typeof(Border), typeof(Vector2Bool), typeof(ZVUIFillParent))]
[LuaClasses(typeof(ZVUITabGroup), typeof(ZVUIAlphaTabGroup), typeof(ZVUIButtonGroup), typeof(ZVUIProgressBar), typeof(ZVUIReward))]
[LuaClasses(typeof(ZVUIController), typeof(ZVUIEffect), typeof(ModelRenderController), typeof(ModelController))]
[LuaClasses(typeof(ZVUISlider), typeof(ZVUIButtonGroup2), typeof(MoveJoyStick), typeof(eJoyStickEvent), typeof(JoystickComponent))]
static partial class WidgetClasses;
