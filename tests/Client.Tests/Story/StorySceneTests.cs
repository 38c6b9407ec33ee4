using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using DevServer.Game;
using Engine;
using Engine.Scenes;
using Samples;
using Testing;
using TinyJSON;
using Xunit;

namespace Client.Tests.Story;

/// <summary>The sample game's story and guide, with their scripts and server commands.</summary>
public sealed class StorySceneTests : Headless
{
    [Fact]
    public void The_story_scene_plays_chapter_one_three_times() => Assert.Equal(3, PlaySample("story").Count(line => line.Contains("briefing")));

    [Fact]
    public void The_guide_scene_is_followed_to_its_end_and_doesnt_come_again() => Assert.Contains(PlaySample("guide"), line => line.Contains("done for good"));

    [Fact]
    public void A_guide_whose_target_is_missing_frees_the_screen_and_a_won_battle_moves_the_hero_on()
    {
        StartSampleServer("guide");
        Sample.Open("guide");
        PlayUntil(() => ZVUINew.GetTrans(ZVUIManager.GetViewTrans("Guide"), "talk") is { SceneObject.Active: true });
        Scene.Find("show")!.Get<GuideShow>()!.StopRoutines();
        Lua("require('guide').btn_next() require('city').hide()");
        PlayUntil(() => ZVUIManager.GetViewTrans("Guide") == null);
        Assert.Equal(true, Lua("return #require('tables').get('guide').done == 0"));

        // Every node is won at once, without its graph.
        Lua("""
            require('battle').start = function(options, done)
                options.won()
                require('outbox').deliver({ done = function() done('won') end })
            end
            require('tale').play = function(_, done) done() end
            require('chapter').enter()
            """);
        for (var node = 2; node <= 6; node++)
        {
            PlayUntil(() => Lua("return require('chapter').root") != null);
            Lua("require('chapter').btn_play()");
            PlayUntil(() => Scene.Find($"opened_node_root/opened_node_{node}") is { Active: true });
        }
        PlayUntil(() => Scene.Find("map_bg_root/Chest") is { Active: true } && Scene.Find("hero_model_root/hero") == null);
    }

    [Theory]
    [InlineData("story_finish", "node", new[] { 2, 2, 3, 2 }, 0, "story", "\"reached\":3")]
    [InlineData("story_finish", "node", new[] { 3 }, 501, "story", "\"reached\":1")]
    [InlineData("guide_finish", "id", new[] { 1, 4, 1 }, 0, "guide", "[1,4]")]
    [InlineData("guide_finish", "id", new[] { 0 }, 502, "guide", "[]")]
    public void The_server_keeps_progress_once_and_in_order(string command, string name, int[] values, int lastCode, string table, string kept)
    {
        string[] folders = [Path.Combine(Folders.Content, "server", "tables")];
        var (commands, player) = (new Commands(folders, static _ => { }), new Player(1, new TableFiles(folders)));
        var answers = Array.ConvertAll(values, value => commands.Run(command, player, new Dictionary<string, Node> { [name] = value }));
        Assert.Equal(lastCode, answers[^1].Code);
        Assert.Contains(kept, new Printer().String(player[table]));
    }

    static object? Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test").FirstOrDefault();
}
