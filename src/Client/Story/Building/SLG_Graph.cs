using Client.Story.Graph;

namespace Client.Story.Building;

/// <summary>The graph type that the building mini-game's files name. It adds nothing to StoryGraph.</summary>
sealed class SLG_Graph : StoryGraph;
