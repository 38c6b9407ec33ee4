using System.Numerics;
using Client.UI.Kit;
using Client.UI.Kit.Tweeners;
using Engine.Animating.Skeletons;
using Engine.Drawing;
using Engine.Lua;
using Engine.Particles;
using Engine.UI.Controls;
using Engine.UI.Pointers;

namespace Client.UI.Facade;

/// <summary>
/// What scripts see of the facade, and the types that its operations take and give. The older facade is for compiled code only.
/// </summary>
[LuaClasses(typeof(ZVUINew), typeof(ZVUIErrorLevel), typeof(TweenHandle), typeof(EventTrigger.Entry))]
[LuaClasses(typeof(MinMax), Only = "Min Max")]
[LuaClasses(typeof(Plane), Only = "Normal D")]
[LuaClasses(typeof(Material), Only = "Shader Queue Copy")]
[LuaClasses(typeof(Shader), Only = "Find")]
[LuaClasses(typeof(Renderer), Only = "SharedMaterial Material MaterialCount Bounds")]
[LuaClasses(typeof(ParticleEmitter), Only = "Play Stop Clear IsPlaying Count StartColor StartSize CustomData")]
[LuaClasses(typeof(Toggle), Only = "Checked ValueChanged")]
[LuaClasses(typeof(SkeletonPlayer), typeof(SkeletonAnimation), typeof(SkeletonGraphic), typeof(SortingGroup))]
[LuaClasses(typeof(KitTweenAlpha), typeof(KitTweenColor), typeof(KitTweenScale), typeof(KitHudText))]
static partial class FacadeClasses;
