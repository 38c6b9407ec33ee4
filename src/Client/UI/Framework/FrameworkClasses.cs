using Client.UI.Framework.Older;
using Client.UI.Framework.Statuses;
using Client.UI.Framework.Styles;
using Client.UI.Framework.Views;
using Engine.Lua;

namespace Client.UI.Framework;

/// <summary>What scripts see of the UI root, of windows and of their helpers.</summary>
[LuaClasses(typeof(ZVUIManager), typeof(ZVUIWindow))]
[LuaClasses(typeof(ZVUISettings), Except = "AtlasNameAndDir")]
[LuaClasses(typeof(ViewBase), typeof(ViewBaseLua), typeof(ViewBaseCSharp), typeof(ViewBaseBefore), typeof(RenderContainer))]
[LuaClasses(typeof(ZVUIUtils), typeof(HorizontalAlignMode), typeof(VerticalAlignMode), typeof(ZVUIVisible), typeof(WeakLoadController))]
[LuaClasses(typeof(UITransform), typeof(TransContainer), typeof(UiUtil), typeof(TabGroup), typeof(TabGroupGameobject))]
[LuaClasses(typeof(ZVUIFontStyleMgr), typeof(ZVUIFontStyleMgr.FontInfo), typeof(ZVUITextureIndex), typeof(ZVUITextImgProvider),
    typeof(ZVUIStatus), typeof(ZVUIStatusGroup))]
[LuaClasses(typeof(ZVUIStatusTrans), typeof(ZVUIStatusImg), typeof(ZVUIStatusText))]
static partial class FrameworkClasses;
