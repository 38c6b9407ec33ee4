using System.Collections;
using System.Numerics;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using DevServer.Game;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Scenes;
using Engine.Trees;
using Samples;
using Testing;
using TinyJSON;
using Xunit;

namespace Client.Tests.Story;

/// <summary>The sample game's story and guide, with their scripts and server commands.</summary>
public sealed class StorySceneTests : Headless
{
    /// <summary>The scenes check themselves in English, whatever the system speaks.</summary>
    protected override HostOptions Options => base.Options with { Window = new NoWindow { Language = "de" } };

    [Fact]
    public void The_story_scene_plays_chapter_one_three_times() =>
        Assert.Equal(3, PlaySample("story").Count(line => line.Contains("briefing")));

    [Fact]
    public void The_guide_scene_is_followed_to_its_end_and_doesnt_come_again() =>
        Assert.Contains(PlaySample("guide"), line => line.Contains("done for good"));

    [Fact]
    public void A_guide_that_misses_its_target_or_has_a_mistake_frees_the_screen()
    {
        StartAsNewPlayer();
        Lua("require('guide').btn_next() require('city').hide()");
        PlayUntil(() => ZVUIManager.GetViewTrans("Guide") == null);

        (string Plot, string Error)[] faults =
        [
            ("'Dance': {}", "there is no class 'Dance'"),
            ("'PlotNotifyMessage': {}", "can't show a PlotNotifyMessage"),
            ("'PlotDialog': { 'Dialog': { 'Descriptions': [] } }", "has no lines"),
            ("'PlotClick': { 'Focus': { 'FuncName': 'moon' } }", "no finder 'moon'"),
            ("'PlotClick': { 'Focus': { 'FuncName': 'building' } }", "attempt to index"),
        ];
        foreach (var (plot, error) in faults)
        {
            Expect(error);
            Scene.Find("guides/guide_2")!.Get<BehaviourTree>()!.Load(
                $"{{ 'GuideOpera': {{}}, 'children': [{{ {plot} }}] }}".Replace('\'', '"'));
            Lua("require('city').hide() require('city').show()");
            Frames(60);
            Assert.Null(ZVUIManager.GetViewTrans("Guide"));
        }
        Assert.Equal(true, Lua("return #require('shared.tables').get('guide').done == 0"));
    }

    [Fact]
    public void A_won_battle_moves_the_hero_on()
    {
        StartAsNewPlayer();
        Scene.Find("guides/guide_2")!.Get<BehaviourTree>()!.Stop();

        // Every node is won at once, without its graph.
        Lua("""
            require('battle').start = function(options, done)
                fought = options.stage
                options.won()
                require('shared.outbox').deliver({ done = function() done('won') end })
            end
            require('chapter.tale').play = function(_, done, _, covered) covered() done() end
            require('chapter').enter()
            """);
        for (var node = 2; node <= LastNode; node++)
        {
            PlayUntil(() => Lua("return require('chapter').root") != null);
            Lua("require('chapter').btn_play()");
            PlayUntil(() => Scene.Find($"opened_node_root/opened_node_{node}") is { Active: true });
        }
        PlayUntil(() => Lua("return require('chapter').root") != null);
        Assert.Equal((false, true),
            (Scene.Find("Chest/open")!.Active, Lua("before = require('shared.tables').get('player_info').gold return true")));

        // The second half of a slow double click comes when the button plays the last stage again.
        Walk(Steps.Press("Story", "stage/btn_play"));
        PlayUntil(() => Scene.Find("Chest/open") is { Active: true });
        var button = Sight.PointOf(Sight.Part("Story", "stage/btn_play")!);
        Lua("fought = nil");
        foreach (var step in (IEnumerator[])[Steps.Pause(0.4), Steps.Tap(button)]) Walk(step, 1.0 / 60);
        Assert.Equal(true, Lua("return fought == nil"));
        Assert.Equal(true, Lua("return require('shared.tables').get('player_info').gold == before + 500"));

        // A press on the first boss's portrait lets the player fight him again, and one on empty land beside it isn't even heard.
        Lua("clicks = 0 require('shared.sounds').play = function() clicks = clicks + 1 end");
        var portrait = Scene.Find("chapter_scene")!.GetBelow<Camera>()!
            .WorldToScreen(Scene.Find("resule_info_root/info_item_3")!.Transform.Position).AsVector2();
        foreach (var point in (Vector2[])[portrait + new Vector2(120, 0), portrait])
        {
            Frames(30);
            Walk(Steps.Tap(point), 1.0 / 60);
        }
        Frames(5);
        Assert.Equal(true, Lua("require('chapter').btn_play() return fought == 11 and clicks == 1"));
    }

    /// <summary>The player was saved before answers were kept, and while the chapter's nodes were still part of his progress.</summary>
    [Fact]
    public void An_older_player_answers_and_opens_the_chest_once()
    {
        string[] folders = [Path.Combine(Folders.Content, "server", "tables")];
        var commands = new Commands(folders, static _ => { });
        var player = new Player(1, new TableFiles(folders));
        player["story"] = new Parser().Load(
            $$"""{"chapter":1,"reached":{{LastNode - 1}},"nodes":[{"title":560},{"title":561,"graph":"Story/StoryGraphNew"}]}""")!;
        Assert.Equal(504, commands.Run("story_chest", player, new Dictionary<string, Node>()).Code);
        Assert.Equal(0, commands.Run("story_finish", player, new Dictionary<string, Node> { ["node"] = LastNode, ["stars"] = 2 }).Code);
        Assert.Equal(0, commands.Run("story_answer", player, new Dictionary<string, Node> { ["node"] = 4, ["answer"] = 2 }).Code);
        var gold = player["player_info"].Int("gold");
        for (var i = 0; i < 2; i++) Assert.Equal(0, commands.Run("story_chest", player, new Dictionary<string, Node>()).Code);
        Assert.Equal(gold + player["story_nodes"]["chest"].Int("gold"), player["player_info"].Int("gold"));
        Assert.Contains("\"answers\":{\"4\":2}", new Printer().String(player["story"]));
        Assert.Contains($"\"stars\":{{\"{LastNode}\":2}}", new Printer().String(player["story"]));
    }

    [Theory]
    [InlineData("story_finish", "node", new[] { 2, 2, 3, 2 }, 0, "story", "\"reached\":3")]
    [InlineData("story_finish", "node", new[] { 3 }, 501, "story", "\"reached\":1")]
    [InlineData("guide_finish", "id", new[] { 1, 4, 1 }, 0, "guide", "[1,4]")]
    [InlineData("guide_finish", "id", new[] { 0 }, 502, "guide", "[]")]
    public void The_server_keeps_progress_once_and_in_order(string command, string name, int[] values, int lastCode,
        string table, string kept)
    {
        string[] folders = [Path.Combine(Folders.Content, "server", "tables")];
        var commands = new Commands(folders, static _ => { });
        var player = new Player(1, new TableFiles(folders));
        var answers = Array.ConvertAll(values, value => commands.Run(command, player, new Dictionary<string, Node> { [name] = value }));
        Assert.Equal(lastCode, answers[^1].Code);
        Assert.Contains(kept, new Printer().String(player[table]));
    }

    /// <summary>Plays up to the guide's greeting, and then leaves the rest to the test.</summary>
    void StartAsNewPlayer()
    {
        StartSampleServer("guide");
        Sample.Open("guide");
        PlayUntil(() => ZVUINew.GetTrans(ZVUIManager.GetViewTrans("Guide"), "talk") is { SceneObject.Active: true });
        Scene.Find("show")!.Get<GuideShow>()!.StopRoutines();
    }

    /// <summary>The number of the chapter's last node.</summary>
    static int LastNode => ServerTable("story_nodes")["nodes"].Count;

    static object? Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test").FirstOrDefault();
}
