using System.Numerics;
using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>
/// Shows a panel of answers, and leads on only through the port of the chosen one: "exitList 0", "exitList 1", and so on.
/// </summary>
sealed class OptionNode : StoryBaseNode
{
    public sealed class OptionData
    {
        /// <summary>A note for the graph's readers.</summary>
        public string Description { get; set; } = "";
    }

    SceneObject? curUIGo;

    /// <summary>Each of its buttons has an OptionEventListener.</summary>
    [Setting] public SceneObject? UIPrefab { get; set; }
    [Setting] public List<OptionData> exitList { get; set; } = [];

    public override IEnumerable<string> Ports => Enumerable.Range(0, exitList.Count).Select(PortOf);

    static string PortOf(int index) => $"exitList {index}";

    protected override void Init()
    {
        base.Init();
        if (UIPrefab == null) Complain("选项对应的prefab为空");
    }

    public override void OnEnter()
    {
        base.OnEnter();
        Listen(GameEvent.SELECT_OPTION, OnSelect);
        curUIGo = curGraph.LoadUIPrefab(UIPrefab);
        if (curUIGo != null)
        {
            curUIGo.Transform.LocalScale = Vector3.One;
            curUIGo.Transform.LocalPosition = Vector3.Zero;
        }
    }

    void OnSelect(object? payload)
    {
        if (payload is not int index || index < 0 || index >= exitList.Count)
        {
            Complain($"The option {payload} has no port");
            return;
        }
        curUIGo?.Destroy();
        LeadOn(PortOf(index));
    }
}
