using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands that keep how far a player has come in the story and the guides. The rules are in the table "story_nodes". Repeating one
/// changes nothing, so a client can ask again.
/// </summary>
static class Progress
{
    const int NodeNotOpen = 501, NoGuideId = 502, NoAnswer = 503, ChapterNotOver = 504;

    public static void AddTo(Commands commands)
    {
        commands.Add("story_finish", FinishNode);
        commands.Add("story_told", NoteTold);
        commands.Add("story_answer", KeepAnswer);
        commands.Add("story_chest", OpenChest);
        commands.Add("guide_finish", FinishGuide);
    }

    /// <summary>
    /// "reached" is the node of the chapter on which the hero stands. Only the next one can be won. "stars" keeps for each node how well it
    /// was won at best. "untold" is the node whose battle was won, while the player hasn't seen the story after it to its end.
    /// </summary>
    static Answer FinishNode(Player player, Node param)
    {
        var story = player["story"];
        var node = param.Int("node");
        var reached = story.Int("reached");
        if (node < 1 || node > Math.Min(reached + 1, NodesOf(player)))
            return Answer.Error(NodeNotOpen, $"node {node} isn't open; the hero stands on node {reached}");
        if (node > reached && player["story_nodes"]["nodes"][node - 1]["after"].IsAny()) story["untold"] = node;
        story["reached"] = Math.Max(reached, node);
        if (param.Int("stars") > 0)
        {
            if (!story["stars"].IsTable()) story["stars"] = new Dictionary<string, Node>();
            story["stars"][param.Text("node")] = Math.Max(story["stars"].Int(param.Text("node")), param.Int("stars"));
        }
        return Answer.Tables("story");
    }

    static Answer NoteTold(Player player, Node param)
    {
        var story = player["story"];
        if (story.Int("untold") == param.Int("node")) story.Remove("untold");
        return Answer.Tables("story");
    }

    /// <summary>Keeps which answer, counted from 1, the player gave in the story of a node. The last one counts.</summary>
    static Answer KeepAnswer(Player player, Node param)
    {
        var story = player["story"];
        var node = param.Int("node");
        var answer = param.Int("answer");
        if (node < 1 || node > NodesOf(player) || answer < 1)
            return Answer.Error(NoAnswer, "the parameters must be a node and the number of an answer");
        if (!story["answers"].IsTable()) story["answers"] = new Dictionary<string, Node>();
        story["answers"][param.Text("node")] = answer;
        return Answer.Tables("story");
    }

    /// <summary>The chest at the chapter's end. A repeated request succeeds and gives nothing.</summary>
    static Answer OpenChest(Player player, Node param)
    {
        var story = player["story"];
        if (story.Int("reached") < NodesOf(player)) return Answer.Error(ChapterNotOver, "the chest opens after the chapter's last battle");
        if (!story["has_chest"].IsAny()) Stocks.Give(player, player["story_nodes"]["chest"]);
        story["has_chest"] = true;
        return Answer.Tables("story", "player_info");
    }

    static int NodesOf(Player player) => player["story_nodes"]["nodes"].Count;

    static Answer FinishGuide(Player player, Node param)
    {
        var id = param.Int("id");
        if (id < 1) return Answer.Error(NoGuideId, "the parameter id must be a guide's id");
        player["guide"]["done"].AddOnce(id);
        return Answer.Tables("guide");
    }
}
