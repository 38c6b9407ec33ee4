using Engine.Drawing.Pipeline;
using Engine.Lua;

namespace Client.Services;

/// <summary>What scripts see of the device and of outside services.</summary>
[LuaClasses(typeof(PipelineSettings), typeof(AndroidSetting), typeof(WebView))]
static partial class ServiceClasses;
