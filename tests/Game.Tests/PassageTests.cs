using System.Collections;
using Client.Presentation.Rendering;
using Client.Story.Graph;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI;
using Samples;
using Xunit;

namespace Game.Tests;

/// <summary>What each single frame shows on the way from place to place.</summary>
public sealed class PassageTests : GameTest
{
    /// <summary>Looks at each frame when all is ready to be drawn.</summary>
    sealed class Onlooker : Behaviour
    {
        public Action? Look;

        protected override void OnGui() => Look?.Invoke();
    }

    [Fact]
    public void The_loading_picture_stays_until_the_town_has_been_downloaded_and_the_last_victory_sent()
    {
        Allow("[Download]");
        const string rules = "\"rules\": [";
        var packages = File.ReadAllText(Path.Combine(Folders.Content, "packages.json"));
        Assert.Contains(rules, packages);
        WriteContent("packages.json", packages.Replace(rules, rules + """{ "files": "ui/ui/scene/town/*", "archive": false },"""));
        var server = StartSampleServer();
        Assets.AddFault("cut ui/ui%scene%town%town* 1");
        Road.Open();
        Walk(Steps.Press(() => Road.AgreeButton, "the privacy notice"));
        WatchStart();
        Assert.Contains(Assets.Requests, static request => request.Name.Contains("%town%town"));

        Sight.Ask("require('shared.outbox').keep('story_finish', { node = 2, stars = 3 })");
        server.Game.AddFault("late=0.5 story_finish 1");
        ZVUINew.Reload();
        Walk(Steps.Until(static () => Sight.Part("Loading") != null, "the reload began"));
        WatchStart();
        Assert.Equal(2, StoryNode);

        static void WatchStart()
        {
            Walk(Steps.Until(static () => Sight.Part("Loading") == null, "the picture went"));
            Assert.Equal(1, Places);
            Assert.Null(Road.ErrorButton);
        }
    }

    [Fact]
    public void The_towns_signs_are_gone_as_soon_as_another_place_shows()
    {
        StartSampleServer();
        Walk(Road.Start());
        foreach (var place in (Place[])[Place.Story, Place.World])
        {
            var signs = Sight.Part("City")!.Get<CanvasGroup>()!;
            WalkAll(Steps.Press(() => Road.ScreenButton(place), $"the button {place}"),
                Steps.Until(static () => Sight.Ask("require('city').is_shown()") is false, "the town went"));
            Assert.Equal(0, signs.Alpha);
            Walk(Road.Home());
        }
    }

    [Fact]
    public void A_slow_machine_sees_one_picture_while_a_battle_loads()
    {
        StartSampleServer();
        Walk(Road.Start());
        Sight.Ask("require('battle').start({ stage = 1 })");
        var hasLoaded = Steps.Until(static () =>
        {
            var isLoading = Scene.Find("panel_init/panel") is { ActiveInHierarchy: true };
            Assert.True(!isLoading || Sight.Part("Curtain") != null || Scene.Find("panel_init/panel/static/BG1")!.Active);
            return BattleSteps.HasControls;
        }, "the battle began", BattleSteps.TapThrough);
        Walk(hasLoaded, frameSeconds: 0.5);
    }

    [Fact]
    public void Each_frame_shows_either_the_town_or_the_world_map()
    {
        StartSampleServer();
        Walk(Road.Start());
        var wrong = CountFrames(static () => Places != 1);
        WalkAll(Road.Go(Place.World), Road.Home());
        Assert.Equal(0, wrong());
    }

    /// <summary>The map's scene and the chapter's land must be downloaded first, which takes some seconds.</summary>
    [Fact]
    public void The_world_map_stays_until_the_story_can_show_and_who_turns_back_meanwhile_waits_no_longer()
    {
        const string map = "ui/*worldmap?world.*", land = "ui/*rpgselectchapter_map*";
        var rules = File.ReadAllText(Path.Combine(Folders.Content, "packages.json"));
        WriteContent("packages.json", rules.Replace("\"rules\": [", $$"""
            "rules": [{ "files": "{{map}}", "archive": false }, { "files": "{{land}}", "archive": false },
            """));
        StartSampleServer();
        Assets.AddFault($"slow=500000 {map}");
        Assets.AddFault($"slow=100000 {land}");
        WalkAll(Road.Start(), Press(Place.World), IsTold(), Steps.Until(static () => Sight.Part("World") != null, "the map opened"),
            Press(Place.Story), IsTold(), Steps.Press("World", "btn_town"), Steps.Pause(1));
        Assert.True(Road.IsHome && Sight.Part("Waiting") == null);

        Walk(Road.Go(Place.World));
        var wrong = CountFrames(static () => Places != 1 || Sight.Ask("require('city').is_shown()") is true);
        Walk(Road.Go(Place.Story));
        Assert.Equal(0, wrong());

        static IEnumerator Press(Place place) => Steps.Press(() => Road.ScreenButton(place), $"the button {place}");
        static IEnumerator IsTold() => Steps.Until(static () => Sight.Part("Waiting") != null, "the game tells that it is loading");
    }

    [Fact]
    public void No_frame_is_empty_or_shows_an_old_window_between_a_battle_the_talk_after_it_and_the_story_before_the_next_one()
    {
        StartSampleServer();
        Walk(Road.Start());
        foreach (var node in (int[])[2, 3]) Sight.Ask($"require('shared.outbox').send('story_finish', {{ node = {node}, stars = 3 }})");
        WalkAll(Steps.Until(static () => StoryNode == 3, "the third stage is next"), Road.Go(Place.Battle));
        Sight.Ask("require('battle').show_result(true)");
        var empty = CountFrames(static () => StoryGameMgr.Instance != null && Places == 0 && Sight.Part("Curtain") == null);
        var withOldWindow = CountFrames(static () => Places > 0 && Shows("BattleResult")
            || StoryGameMgr.Instance is { IsPlaying: true } && Shows("Story"));
        WalkAll(BattleSteps.Claim(), StorySteps.Skip(), Steps.Press("Story", "stage/btn_play"), EndTheTalk());
        Assert.Equal((0, 0), (empty(), withOldWindow()));

        static bool Shows(string window) => Sight.Part(window)?.Get<CanvasGroup>() is { Alpha: > 0 };
    }

    /// <summary>The last line ends the story later in its frame than the skip button does.</summary>
    static IEnumerator EndTheTalk() => Steps.Until(static () => Sight.Part("Curtain") != null, "the talk led to the battle",
        static () => StoryGameMgr.Instance is { IsPlaying: true, uiRoot: { } talk } ? Steps.TryPress(talk) : null);

    /// <summary>How many places are drawn: the town, a map or a scene of a story. Each has its own camera, but a battle has none.</summary>
    static int Places =>
        Camera.All.Count(static item => item.IsOn && item != ZVUIManager.uiCamera && item != URPBaseCamera.GetInstance()!.GetCamera());

    static Func<int> CountFrames(Func<bool> isWrong)
    {
        var count = 0;
        new SceneObject("onlooker") { SurvivesSceneSwitch = true }.Add<Onlooker>().Look = () => count += isWrong() ? 1 : 0;
        return () => count;
    }
}
