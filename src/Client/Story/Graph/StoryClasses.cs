using Engine.Lua;

namespace Client.Story.Graph;

/// <summary>
/// What scripts see of the story player: whether it plays, and how far its film has come, for timing subtitles. All else goes by messages.
/// </summary>
[LuaClasses(typeof(StoryGameMgr), Only = "Instance IsPlaying GetAVProVideoTime")]
static partial class StoryClasses;
