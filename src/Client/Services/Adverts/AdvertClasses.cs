using Engine.Lua;

namespace Advertisement;

/// <summary>What scripts see of rewarded videos.</summary>
[LuaClasses(
    typeof(VideoAdvertisementManager), typeof(BaseVideoAdvertisementGenerator), typeof(GoogleVideoAdvertisementGenerator),
    typeof(FacebookVideoAdvertisementGenerator),
    typeof(BaseVideoAdvertisement), typeof(AdvertisementAdvancedSettings), typeof(AdvertisementUtils), Under = "Advertisement")]
static partial class AdvertClasses;
