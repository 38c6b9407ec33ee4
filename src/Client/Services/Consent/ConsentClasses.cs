using Engine.Lua;

namespace Client.Services.Consent;

/// <summary>What scripts see of the consent flow and the ad mediation.</summary>
[LuaClasses(typeof(CmpUtil), typeof(CmpUtil.ShowCmpState), typeof(MaxSDKUtil))]
static partial class ConsentClasses;
