using System.Text.RegularExpressions;
using Client.App;
using Client.Story.Graph;
using Engine;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Story;

/// <summary>Plays small graphs on the real story player, and records the finished nodes and the notices to scripts.</summary>
sealed partial class StoryStage : IDisposable
{
    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("story-test-");

    public StoryStage()
    {
        Log.Written += Hear;
        MsgManager.SetMsgToLuaCbk((key, text) => Notices.Add($"{key["user:action_".Length..]} {text}"));
    }

    /// <summary>The ids of the finished nodes. Films appear by their path, and start nodes not at all.</summary>
    public List<string> Finished { get; } = [];

    public List<string> Notices { get; } = [];

    public string Order => string.Join(' ', Finished);

    public int Completions => Notices.Count(notice => notice.StartsWith("play_story_graph_complete", StringComparison.Ordinal));

    public static string Running =>
        string.Join(' ', StoryGameMgr.Instance?.curGraph?.Running.Select(node => node.Id).Order() ?? Enumerable.Empty<string>());

    /// <summary>A node as "ID CLASS {SETTINGS} > TARGETS". Other ports than "exit" are written "> PORT=TARGETS > PORT=TARGETS".</summary>
    [GeneratedRegex(@"^(\S+) (\w+) ?(\{.*\})?(?: ?> (?:([\w ]+)=)?([\w ]+))*$")]
    static partial Regex NodeLine { get; }

    [GeneratedRegex(@"^节点播放完毕:(?:节点:\w+ (\S+)|(.+) \()")]
    static partial Regex FinishLine { get; }

    /// <summary>Writes a file among the built-in resources. Single quotes stand for double ones.</summary>
    public void Write(string name, string json) => File.WriteAllText(Path.Combine(_folder.FullName, name), json.Replace('\'', '"'));

    /// <summary>Writes a graph whose nodes are separated by semicolons.</summary>
    public void WriteGraph(string name, string nodes) =>
        Write(name + ".graph.json",
            "{ 'kind': 'StoryGraph', 'nodes': "
                + $"[{string.Join(',', nodes.Split(';', StringSplitOptions.TrimEntries).Select(NodeJson))}] }}");

    static string NodeJson(string line)
    {
        var parts = NodeLine.Match(line).Groups;
        var names = parts[4].Captures;
        var ports = parts[5].Captures.Select((targets, i) =>
        {
            var name = names.ElementAtOrDefault(i)?.Value ?? "exit";
            return $"'{name}': ['{targets.Value.Trim().Replace(" ", "','")}']";
        });
        return $"{{ 'id': '{parts[1]}', '{parts[2]}': {(parts[3].Success ? parts[3] : "{}")}, 'to': {{ {string.Join(',', ports)} }} }}";
    }

    /// <summary>The graph starts in the next frame.</summary>
    public void Play(string name)
    {
        Engine.Content.Resources.AddFolder(_folder.FullName);
        Finished.Clear();
        StoryGameMgr.Play(name);
    }

    public static void Send(params string[] names)
    {
        foreach (var name in names) EventManager.GetInstance().DispatchEvent(GameEvent.Global_Event, name);
    }

    public static void AssertNothingIsLeft()
    {
        Assert.Equal((0, 0), (EventManager.GetInstance().ListenerCount, StoryGameMgr.Instance!.uiRoot!.ChildCount));
        Assert.Single(Scene.Roots, root => root.Name.EndsWith("(Clone)", StringComparison.Ordinal));
        Assert.False(StoryGameMgr.Instance.audio!.IsPlaying || StoryGameMgr.Instance.videoRoot!.SceneObject.Active);
    }

    void Hear(LogLine line)
    {
        if (FinishLine.Match(line.Text) is { Success: true } match) Finished.Add(match.Groups[1].Value + match.Groups[2].Value);
    }

    public void Dispose()
    {
        Log.Written -= Hear;
        _folder.Delete(recursive: true);
    }
}
