using Client.Services.Outside;
using Engine.Lua;

namespace Client.Services.Analytics;

/// <summary>What scripts see of attribution, analytics, push messages, support and links.</summary>
[LuaClasses(
    typeof(StatAdjust), typeof(StatAdjust.Purchase), typeof(StatFacebook), typeof(FirebaseUtil), typeof(ConsentType), typeof(ConsentStatus),
    typeof(NotificationUtil), typeof(CGameCenter), typeof(AIHelpUtil), typeof(ProxyDeepLinkManager), typeof(DeepLinkExternalLib))]
static partial class AnalyticsClasses;
