using Client.App.Windows;
using Engine.Lua;

namespace Client.App;

/// <summary>The classes of the client's core that scripts can use.</summary>
[LuaClasses(typeof(MsgManager), typeof(MsgHelper), typeof(LuaReturn))]
[LuaClasses(typeof(Manager), Only = "GetManagerObj Init UnInit ManagerInit ManagerUnInit RegistPlugin PluginRegister ResetLua")]
[LuaClasses(typeof(WindowBaseView),
    Only = "TEXTURE_PATH window_depth TotalNodeCount LoadTexture SetBackground SetFrameFrontBg SetTexture TransformSPToTex AddSlide "
        + "SetGems SetCamera SetAdvItemValue")]
[LuaClasses(typeof(Const), Except = "TagToDestroyed isBVersion VersionNumber")]
[LuaClasses(typeof(ConfigUtil), typeof(ConfigType), typeof(UrlReplaceModel), typeof(BACKSTAGE_SELECT_TYPE))]
static partial class AppClasses;
