using Engine.Lua;

namespace Client.Story.Graph;

/// <summary>What scripts see of the story player: how far its film has played, for timing subtitles. All else goes by messages.</summary>
[LuaClasses(typeof(StoryGameMgr), Only = "Instance GetAVProVideoTime")]
static partial class StoryClasses;
