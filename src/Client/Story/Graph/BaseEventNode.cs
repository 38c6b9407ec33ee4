using Engine.Objects;

namespace Client.Story.Graph;

/// <summary>A node that waits for named events before it acts, and sends names of its own when it finishes.</summary>
abstract class BaseEventNode : StoryBaseNode
{
    List<string> enterList = [];

    /// <summary>All of these names must arrive. A name that is listed twice must arrive twice.</summary>
    [Setting] public List<string> EnterEvents { get; set; } = [];

    /// <summary>These names are sent once the successors are running, so that they can wait for them.</summary>
    [Setting] public List<string> SendEvents { get; set; } = [];

    /// <summary>Whether the node has acted since it was last entered.</summary>
    public bool isEnter { get; private set; }

    public override void OnEnter()
    {
        base.OnEnter();
        isEnter = false;
        enterList = [.. EnterEvents];
        Listen(GameEvent.Global_Event, OnGlobalEvent);
        OnGlobalEvent(null);
    }

    public override void OnFinish()
    {
        base.OnFinish();
        Send();
    }

    protected void Send()
    {
        foreach (var name in SendEvents) curGraph.SendEvent(this, name);
    }

    protected abstract void OnEnterConditionMet();

    void OnGlobalEvent(object? payload)
    {
        if (payload is string name) enterList.Remove(name);
        if (enterList.Count > 0 || isEnter) return;
        isEnter = true;
        OnEnterConditionMet();
    }
}
