using Engine.Lua;
using Engine.Videos;

namespace Client.Presentation.Videos;

/// <summary>What scripts see of films.</summary>
[LuaClasses(typeof(VideoGuidePlayer), typeof(VideoPlayerHelp), typeof(VideoClip))]
[LuaClasses(typeof(VideoPlayer), Except = "IsSoundOn")]
static partial class VideoClasses;
