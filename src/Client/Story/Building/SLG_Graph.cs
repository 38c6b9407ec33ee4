using Client.Story.Graph;

namespace Client.Story.Building;

/// <summary>The kind of the building mini-game's graphs.</summary>
sealed class SLG_Graph : StoryGraph;
