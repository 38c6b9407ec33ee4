using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands that keep how far a player has come in the story and the guides. Repeating one changes nothing, so a client can ask again.
/// </summary>
static class Progress
{
    const int NodeNotOpen = 501, NoGuideId = 502;

    public static void AddTo(Commands commands)
    {
        commands.Add("story_finish", FinishNode);
        commands.Add("guide_finish", FinishGuide);
    }

    /// <summary>"reached" is the node of the chapter on which the hero stands. Only the next one can be won.</summary>
    static Answer FinishNode(Player player, Node param)
    {
        var (story, node) = (player["story"], param.Int("node"));
        var reached = story.Int("reached");
        if (node < 1 || node > Math.Min(reached + 1, story["nodes"].Count))
            return Answer.Error(NodeNotOpen, $"node {node} isn't open; the hero stands on node {reached}");
        story["reached"] = Math.Max(reached, node);
        return Answer.Tables("story");
    }

    static Answer FinishGuide(Player player, Node param)
    {
        var id = param.Int("id");
        if (id < 1) return Answer.Error(NoGuideId, "the parameter id must be a guide's id");
        player["guide"]["done"].AddOnce(id);
        return Answer.Tables("guide");
    }
}
