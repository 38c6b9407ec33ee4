using Engine.Lua;

namespace Client.Services.Social;

/// <summary>What scripts see of the social network.</summary>
[LuaClasses(typeof(FacebookSDKManager), typeof(ResultState), typeof(Friend), typeof(InviteRequest))]
[LuaClasses(typeof(DateTime), Only = "Year Month Day Hour Minute Second")]
static partial class SocialClasses;
