using Engine.Lua;

namespace ZVLoginService;

/// <summary>What scripts see of signing in with an outside account.</summary>
[LuaClasses(typeof(LoginManager), typeof(AuthInfo), typeof(AuthType), typeof(AuthError), typeof(LoginSettings), typeof(LoginUtils),
    Under = "ZVLoginService")]
static partial class SignInClasses;
