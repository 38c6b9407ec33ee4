using Client.Presentation.Props;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Engine.Lua;

namespace Client.Presentation;

/// <summary>What scripts see of screen effects, the camera stack and the small scene components.</summary>
[LuaClasses(typeof(PostProcessingManager), typeof(KawaseMaskCacheManager), typeof(URPBaseCamera), typeof(CameraShake))]
[LuaClasses(typeof(SortLayerOrder), typeof(SortLayerOrderSetting), typeof(ScaleController), typeof(ResetSortingOrder), typeof(LoadMaterial),
    typeof(ShaderUtil))]
[LuaClasses(typeof(DeviceManager), typeof(DeviceManager.DeviceType))]
[LuaClasses(typeof(ZVSpriteAnimation), typeof(ZVSpriteAnimation.SpriteArray), typeof(OptimizeAnimator))]
static partial class LookClasses;
