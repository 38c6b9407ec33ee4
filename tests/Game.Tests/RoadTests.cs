using System.Collections;
using System.Numerics;
using Client.Presentation.Rendering;
using Client.UI.Facade;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Engine.Sounds;
using Engine.UI;
using Samples;
using Xunit;

namespace Game.Tests;

public sealed class RoadTests : GameTest
{
    [Fact]
    public void A_new_player_plays_the_whole_road_and_finds_his_town_again_at_the_next_start()
    {
        StartSampleServer("playthrough", savesPlayers: true);
        Assert.Equal(17, PlaySample("playthrough").Length);
        var stocks = (Sight.Stock("wood"), Sight.Stock("stone"), Sight.Stock("gold"));

        Restart();
        StartSampleServer("playthrough", savesPlayers: true);
        Walk(Road.Start());
        Assert.Equal(stocks, (Sight.Stock("wood"), Sight.Stock("stone"), Sight.Stock("gold")));
        Assert.Equal((2, true, 2), (TownSteps.LevelOf("sawmill"), TownSteps.IsMeadowClear, StoryNode));
        Walk(Road.Go(Place.Mail));
        Assert.Null(Sight.Part("Mail", "frame/letter/btn_take"));
    }

    [Fact]
    public void A_player_who_quits_at_any_step_of_the_guides_is_led_on_from_there()
    {
        StartSampleServer("guide");
        Road.Open();
        // The greeting, the planks, the sawmill, its upgrade, and the way to the story.
        foreach (var presses in (int[])[1, 2, 1, 2, 0])
        {
            Walk(UntilAsked());
            for (var i = 0; i < presses; i++)
            {
                Walk(UntilAsked());
                WalkAll(TownSteps.FollowGuide()!, Steps.Pause(0.5));
            }
            Client.UI.Facade.ZVUINew.Reload();
            WalkAll(Steps.Until(static () => Sight.Part("Loading") != null, "the reload began"),
                Steps.Until(static () => Sight.Part("City") != null, "the town is back"));
            Assert.NotEqual("", Sight.Label("City", "btn_goal/label"));
        }
        Walk(Steps.Until(static () => Sight.Part("Story") != null, "the guides led to the story", TownSteps.FollowGuide));

        static IEnumerator UntilAsked() =>
            Steps.Until(static () => TownSteps.FollowGuide() != null, "a guide asks for a press",
                static () => Road.AgreeButton is { } agree ? Steps.TryPress(agree) : null);
    }

    [Fact]
    public void The_guides_ask_again_for_what_the_server_did_not_take()
    {
        Allow("[NetSocketProtocol]");
        Allow("[NET_TRACK]");
        var server = StartSampleServer("guide").Game;
        foreach (var fault in (string[])["code=3 building_collect 1", "late=4 building_collect 1", "code=3 building_upgrade 1",
            "drop building_upgrade 1", "drop guide_finish 1"]) server.AddFault(fault);
        Road.Open();
        WalkAll(Steps.Press(static () => Road.AgreeButton, "the privacy notice"),
            Steps.Until(static () => Sight.Part("Story") != null, "the guides led to the story", TownSteps.FollowGuide));
        Assert.Equal(2, TownSteps.LevelOf("sawmill"));
    }

    [Fact]
    public void What_a_store_yields_shows_at_its_sign_from_the_first_frame_on()
    {
        const string Sawmill = "[3]btn_store", Gain = "gain(Clone)";
        StartSampleServer().Game.AddFault("late=1 building_collect");
        WalkAll(Road.Start(), Steps.Press("City", Sawmill));
        var sign = Sight.PointOf(Sight.Part("City", Sawmill)!);
        Walk(Steps.Until(static () => Sight.Part("City", Gain) != null, "the gain showed"));
        Assert.InRange(Vector2.Distance(Sight.PointOf(Sight.Part("City", Gain)!), sign), 0, 40);
    }

    [Fact]
    public void Whoever_has_beaten_the_chief_is_led_to_his_chest_and_opens_it_and_Marrow_stands_beside_it()
    {
        var nodes = ServerTable("story_nodes")["nodes"].Count;
        Change("story", "\"reached\": 1", $"\"reached\": {nodes}");
        ReachTheGoalsBesidesTheStory();
        var server = StartSampleServer().Game;
        Walk(Road.Start());
        Assert.Contains("treasure", Sight.Label("City", "btn_goal/label"));
        WalkAll(Steps.Press("City", "btn_goal"), Steps.Until(static () => Sight.Part("Story") != null, "the goal led to the story"));
        Assert.True(ChapterMap.Find("model_root/hero_model_root/hero")?.SceneObject.ActiveInHierarchy);

        server.AddFault("late=2 story_chest");
        var point = PointOfChest();
        WalkAll(Steps.Pause(1), Steps.Tap(point), Steps.Pause(0.7), Steps.Tap(point),
            Steps.Until(static () => Sight.Part("Story", "loot") != null, "the chest opened"));
        Assert.Single(server.Received.SelectMany(static request => request.request_list), static request => request.cmd == "story_chest");
    }

    [Fact]
    public void Whoever_has_won_all_stages_that_the_game_has_is_told_that_more_will_come_before_the_chest()
    {
        Change("story", "\"reached\": 1", "\"reached\": 3");
        Change("story_nodes", "\"stage\": 12", "\"stage\": 77");
        ReachTheGoalsBesidesTheStory();
        var server = StartSampleServer().Game;
        Walk(Road.Start());
        Assert.Equal("The story goes on soon.", Sight.Label("City", "btn_goal/label"));
        WalkAll(Road.Go(Place.Story), Steps.Pause(1));
        Assert.Equal(("Dumpling at the bridge", "The story goes on soon."),
            (Sight.Label("Story", "stage/title"), Sight.Label("Story", "stage/progress")));
        WalkAll(Steps.Tap(PointOfChest()), Steps.Until(static () => Sight.Part("Notice") != null, "a notice answered"));
        Assert.Equal("The story goes on soon.", Sight.Label("Notice", "frame/label"));
        Assert.DoesNotContain(server.Received.SelectMany(static request => request.request_list),
            static request => request.cmd == "story_chest");
    }

    [Fact]
    public void A_building_and_an_area_that_an_edit_takes_back_stay_in_a_running_game()
    {
        Change("city_area", "false", "false");
        var server = StartSampleServer().Game;
        Walk(Road.Start());
        Change("city_area", ", \"3\": { \"cleared\": false }", "");
        Change("city_building", "\"market\": { \"lv\": 2 }, ", "");
        Change("city_rules", "\"market\": [", "\"fair\": [");
        server.TakeEdits();
        Walk(Steps.Until(static () => Sight.Ask("require('shared.tables').get('city_rules').buildings.fair ~= nil") is true,
            "the edits came"));
        foreach (var place in (string[])["building('market')", "area(3)"])
        {
            Sight.Ask($"require('city.card').show_{place}");
            WalkAll(Steps.Until(static () => Sight.Part("CityCard") != null, "its card opened"), Steps.Pause(1));
        }
    }

    [Fact]
    public void What_the_game_lacks_something_for_is_left_out_and_the_log_says_why()
    {
        Edit("packages/static_files/texts_english.static.json", "\"doc_hero\": {", "\"doc_hero\": { \"97\": { \"name\": \"Piet\" },");
        Change("team", "\"id\": 5", "\"id\": 97");
        Change("team", "\"id\": 1", "\"id\": 98");
        Change("mail_sources", "\"text\": 2,", "\"text\": 99,");
        Change("story_nodes", "\"title\": 564", "\"title\": 9999");
        List<string> told = [];
        void Hear(LogLine line) => told.AddRange(line.Text.Contains("left out") ? [line.Text.Split('>')[^1]] : []);
        Log.Written += Hear;
        var server = StartSampleServer().Game;
        WalkAll(Road.Start(), Road.Go(Place.Story));
        Assert.Equal((3, 4, 21), (Count("team').heroes"), Count("story_nodes').nodes"), Count("mail').letters")));
        Assert.True(Sight.Ask("require('shared.team').can_lead(require('shared.team').heroes()[1])") is true);

        Change("story_nodes", "\"stage\": 12", "\"stage\": 77");
        server.TakeEdits();
        Walk(Steps.Until(static () => Count("story_nodes').nodes") == 3, "the chapter ended before the stage without a map"));
        Log.Written -= Hear;
        Assert.Equal([
            "Hero 97 is left out, because CsvHeroShowCfg has no row 97.",
            "Hero 98 is left out, because texts_english.static.json has no text 98 in doc_hero.",
            "Letter 99 is left out, because texts_english.static.json has no text 99 in doc_mail.",
            "Node 4 of the chapter is left out, because CsvMapCfg has no row 77.",
            "Node 5 of the chapter is left out, because texts_english.static.json has no text 9999 in labels."], told.Order());

        static int Count(string list) => Convert.ToInt32(Sight.Ask($"#require('shared.tables').get('{list}"), null);
    }

    [Fact]
    public void Long_numbers_and_names_are_shown_whole_and_nine_heroes_can_all_be_reached()
    {
        const string Shows = "fight/tables/CsvHeroShowCfg.csv";
        var shows = File.ReadAllLines(Path.Combine(Folders.Content, Shows));
        int[] newcomers = [6, 7, 8, 9];
        WriteContent(Shows, string.Join('\n', [shows[0], .. newcomers.Select(id => id + shows[1][1..])]));
        var names = newcomers.Select(static id => $$"""
            "{{id}}": { "name": "Bartholomew", "title": "" },
            """);
        Edit("packages/static_files/texts_english.static.json", "\"doc_hero\": {", "\"doc_hero\": {" + string.Concat(names));
        var heroes = newcomers.Select(static id => $$"""
            { "id": {{id}}, "role": 1, "level": 3, "skills": 100 },
            """);
        Change("team", "\"heroes\": [", "\"heroes\": [" + string.Concat(heroes));
        Change("team", "[1, 2, 3, 4, 5]", "[5, 1, 2, 3, 4]");
        Change("player_info", "250", "123456789");
        Change("city_rules", "\"wood\": 300, \"stone\": 120", "\"wood\": 140000, \"stone\": 25000");
        Allow("cannot load sprite: hero_");
        var server = StartSampleServer().Game;

        Walk(Road.Start());
        Sight.Ask("require('city.card').show_building('hall')");
        Walk(Steps.Until(static () => Sight.Label("CityCard", "frame/[1]cost/label").Contains("140,000"), "the price shows"));
        AssertWhole("123,456,789", "140,000", "25,000");
        Change("player_info", "123456789", "123456791");
        server.TakeEdits();
        Walk(Steps.Until(static () => Sight.Stock("gold") == 123_456_791, "the counter rolled to the new amount"));

        Walk(Road.Go(Place.Heroes));
        Assert.True(Sight.CanPress(Sight.Part("Heroes", "frame/list/content/[5]btn_hero")), "The leader, who is last, can't be seen");
        WalkAll(Steps.Drag(Sight.PointOf(Sight.Part("Heroes", "frame/list")!), new(0, -300)),
            Steps.Press("Heroes", "frame/list/content/[6]btn_hero"));
        Assert.Equal("Bartholomew", Sight.Label("Heroes", "frame/details/name"));
        AssertWhole("Bartholomew");

        static void AssertWhole(params string[] expected)
        {
            Walk(Steps.Pause(0.5));
            foreach (var text in expected)
            {
                var labels = Sight.Texts().FindAll(label => label.LaidOut.Contains(text));
                Assert.NotEmpty(labels);
                Assert.All(labels, label => Assert.Equal(label.LaidOut.Length, label.Generator.VisibleCount));
            }
        }
    }

    [Fact]
    public void Every_place_can_be_left_and_entered_again_and_leaves_the_town_as_it_was()
    {
        StartSampleServer();
        Walk(Road.Start());
        var town = TownState();

        Place[] places = [Place.Heroes, Place.World, Place.MiniGame, Place.Cards, Place.Mail, Place.Battle, Place.Settings,
            Place.Expedition, Place.Story];
        foreach (var place in places.Concat([Place.Battle, Place.Cards, Place.MiniGame, Place.World, Place.Heroes]))
        {
            Walk(Road.Go(place));
            Assert.True(LeastAllocation(static () => Frame(1.0 / 60)) == 0, $"Every frame allocates in {place}");
            Assert.True(URPBaseCamera.GetInstance()!.GetCamera().PostProcessing == (place != Place.MiniGame),
                $"Things glow in {place}, or should");          // the story does without, for its large faces
            Assert.True(All<SoundSource>().Exists(static source => source is { Loop: true, IsPlaying: true }),
                $"There is no music in {place}");
            Walk(Road.Home());
            AssertTownIs(town, $"{place}");
        }

        // The leader alone loses.
        WalkAll([Road.Go(Place.Heroes), .. Enumerable.Range(2, 4).Select(TownSteps.ToggleHero), Road.Home()]);
        WalkAll(Road.Go(Place.Battle), BattleSteps.Hurry(), BattleSteps.UntilResult(), Road.Home());
        AssertTownIs(town, "a defeat");
        Assert.Equal((250, 1), (Gold(), StoryNode));
    }

    static Transform ChapterMap => Scene.Find("chapter_scene/RPGSelectChapter")!.Transform;

    static Vector2 PointOfChest()
    {
        var chest = ZVUINew.FindTrans(ChapterMap, "Chest", include_unactive: false)!.Position;
        return ChapterMap.Find("camera")!.Get<Camera>()!.WorldToScreen(chest).AsVector2();
    }

    void ReachTheGoalsBesidesTheStory()
    {
        Change("city_building", "\"sawmill\": { \"lv\": 1", "\"sawmill\": { \"lv\": 2, \"since\": 1");
        Change("city_area", "false", "true, \"found\": true");
        Change("battle", "\"won\": []", "\"won\": [2, 99]");
    }

    void Change(string table, string from, string to) => Edit($"server/tables/{table}.json", from, to);

    void Edit(string file, string from, string to)
    {
        var own = Path.Combine(OwnContent, file);
        var text = File.ReadAllText(File.Exists(own) ? own : Path.Combine(Folders.Content, file));
        WriteContent(file, text.Replace(from, to, StringComparison.Ordinal));
    }
}
