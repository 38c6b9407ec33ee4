using Client.Tools;
using Client.UI.Widgets.Layout;
using Engine.Lua;

namespace Client.UI.Widgets;

/// <summary>What scripts see of the canvas widgets.</summary>
[LuaClasses(typeof(ZVUILayerAdapter), typeof(ZVUILayerSortEntry))]
[LuaClasses(typeof(ZVUIEvent), typeof(ZVUIButtonScale), typeof(ZVUIEmptyButton), typeof(ZVUIOnPressHandle), typeof(ZVUIPassScrollEvent))]
[LuaClasses(typeof(ZVUILayout), typeof(ZVUILayout.Align), typeof(Border), typeof(Vector2Bool), typeof(ZVUIFillParent))]
static partial class WidgetClasses;
