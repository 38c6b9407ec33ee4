using Client.UI.Widgets.Lists.Animations;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.Lua;

namespace Client.UI.Widgets.Lists;

/// <summary>What scripts see of scroll views and lists.</summary>
[LuaClasses(typeof(NestedScrollRect), typeof(ZVUIScrollView), typeof(ZVUIScrollView.Direction), typeof(CircleEventArea))]
[LuaClasses(typeof(ZVUIListView), typeof(RectVector), typeof(ZVUIListSelection), typeof(ZVUIListViewAnimDefault), typeof(EditorItem))]
[LuaClasses(typeof(ZVUIList), typeof(ZVUIGrid), typeof(ZVUIMarquee), typeof(ZVUIMarquee.ItemConfig), typeof(ZVUIMarquee.MarqueeDirection))]
static partial class ListClasses;
