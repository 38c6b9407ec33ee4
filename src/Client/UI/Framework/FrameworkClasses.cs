using Client.Presentation;
using Engine.Lua;

namespace Client.UI.Framework;

/// <summary>What scripts see of the UI root, of windows and of their helpers.</summary>
[LuaClasses(typeof(ZVUIManager), typeof(ZVUIWindow))]
[LuaClasses(typeof(ZVUISettings), Except = "AtlasNameAndDir")]
[LuaClasses(typeof(ViewBase), typeof(ViewBaseLua), typeof(ViewBaseCSharp), typeof(ViewBaseBefore), typeof(RenderContainer))]
[LuaClasses(typeof(ZVUIUtils), typeof(HorizontalAlignMode), typeof(VerticalAlignMode), typeof(ZVUIVisible), typeof(WeakLoadController))]
[LuaClasses(typeof(UITransform), typeof(TransContainer), typeof(UiUtil), typeof(TabGroup), typeof(TabGroupGameobject), typeof(ResetSortingOrder))]
static partial class FrameworkClasses;
