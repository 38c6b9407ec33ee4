using Engine;
using Engine.Graphs;
using ZorvGame;

namespace Client.Story.Graph;

/// <summary>
/// A step of a story. It is entered, may wait for time or events, and when it finishes, the graph enters the nodes that it leads to.
/// </summary>
abstract class StoryBaseNode : GraphNode
{
    static readonly string[] s_exit = ["exit"];

    readonly List<(GameEvent Key, FGEventDelegate Call)> _subscriptions = [];

    public NodeStatus curStatus { get; protected set; }

    public StoryGraph curGraph { get; private set; } = null!;

    public override IEnumerable<string> Ports => s_exit;

    protected static StoryGameMgr Player => StoryGameMgr.Instance!;

    protected override void Init()
    {
        if (Graph is StoryGraph story) curGraph = story;
        else Complain("graph不是相应的类型  检查是否用错了位置");
    }

    public virtual void OnEnter() => curStatus = NodeStatus.Enter;

    /// <param name="time">The frame's length in seconds.</param>
    public virtual void UpdateNode(float time) { }

    /// <summary>
    /// Called on the unfinished nodes of a graph that is being left, to undo what they did outside the graph's own objects.
    /// </summary>
    public virtual void Reset() { }

    public virtual void OnFinish() => LeadOn(null);

    /// <summary>
    /// Finishes through one port, or through all for null. The node stops listening first, because its successors may enter it again.
    /// </summary>
    protected void LeadOn(string? port)
    {
        curStatus = NodeStatus.Exit;
        StopListening();
        curGraph.OnNodePlayFinish(this, port == null ? null : Targets(port).OfType<StoryBaseNode>());
    }

    /// <summary>Subscribes until the node finishes or its graph is left.</summary>
    protected void Listen(GameEvent key, FGEventDelegate call)
    {
        EventManager.GetInstance().AddListener(key, call);
        if (!_subscriptions.Contains((key, call))) _subscriptions.Add((key, call));
    }

    public virtual void StopListening()
    {
        foreach (var (key, call) in _subscriptions) EventManager.GetInstance().RemoveListener(key, call);
        _subscriptions.Clear();
    }

    /// <summary>Logs an error, and says after it which node of which file is meant.</summary>
    protected void Complain(string text) => Log.Error("story", $"{text} (graph '{Graph.File}', node '{Id}')");

    protected static int Percent(double part, double whole) => whole > 0 ? (int)(part / whole * 100) : 100;
}
