using System.Numerics;
using Client.App;
using Client.City;
using Client.City.Paths.Graphs;
using Client.City.Walkers;
using Client.Resources.Pools;
using Client.Script;
using Engine.Objects;
using Packer.Town;
using Testing;
using Xunit;

namespace Client.Tests.City;

public sealed class WalkerTests : Headless
{
    const string Folder = "packages/ui/ui/scene/maincity/";

    public WalkerTests() => CityRandom.Seed(3);

    void Load(string? sample = null)
    {
        if (sample != null) StartSampleServer(sample);
        UpdateAssets();
        ResMgr.Init();
    }

    static MainCityPeopleManager NewManager()
    {
        var people = new SceneObject("people");
        _ = new SceneObject("model_root", people.Transform);
        return people.Add<MainCityPeopleManager>();
    }

    static void Want(int people, int scene = 1) =>
        ZVUtil.BroadcastMsgToCsharp("MainCityPeople:action_scene_info", $$"""{"scene_id":{{scene}},"people_num":{{people}},"build_pos_list":[101,"102",555]}""");

    static List<MainCityPeopleCtl> Walkers(Component manager)
    {
        var walkers = new List<MainCityPeopleCtl>();
        manager.SceneObject.GetAllBelow(walkers);
        return walkers;
    }

    [Fact]
    public void A_walker_that_ends_while_the_manager_is_disabled_retires_for_good()
    {
        Load("yard");
        var manager = NewManager();
        Want(1);
        Want(0);
        var walker = Walkers(manager).Single();
        manager.Enabled = false;
        for (var frame = 0; frame < 3000 && walker.Enabled; frame++) Frame(0.1);
        manager.Enabled = true;
        Frames(100, 0.1);
        Assert.False(walker.Enabled);
    }

    [Fact]
    public void Walkers_go_from_five_down_to_three_as_they_end_and_come_back_after_a_teardown()
    {
        Load("yard");
        var manager = NewManager();
        manager.Enabled = false;
        manager.Enabled = true;
        Want(5);
        var walkers = Walkers(manager);
        Want(3);
        Want(5);
        Want(3);
        Expect("has no scene 9");
        Want(1, scene: 9);
        Assert.Equal(5, Walkers(manager).Count(walker => walker.Enabled));

        foreach (var text in (string[])["forbid_train", "allow_train"])
        {
            ZVUtil.BroadcastMsgToCsharp("MainCityPeople:action_train", text);
            Assert.Equal(text == "allow_train", MainCityPeopleManager.s_can_cross_train);
        }

        Frames(12, 0.05);
        Allow("click_common");
        ZVUtil.BroadcastMsgToCsharp("MainCityPeople:action_click", "pedlar[1][2]");
        Assert.Equal(MainCityPeopleCtl.WalkState.ClickAction, walkers[2].m_state);

        Frames(1500, 0.1);
        var seen = new HashSet<MainCityPeopleCtl>();
        for (var second = 0; second < 20; second++)
        {
            Frames(10, 0.1);
            seen.UnionWith(walkers.Where(walker => walker.Enabled));
        }
        Assert.Equal(3, seen.Count);

        Want(5);
        Assert.Equal(walkers, Walkers(manager));          // the same models, each with its one controller
        ZVUtil.BroadcastMsgToCsharp("MainCityPeople:main_city_uninit", "");
        Want(2);
        Assert.Equal(0, manager.Transform.Child(0).ChildCount);
        manager.Enabled = false;
        manager.Enabled = true;
        Assert.Equal(8, manager.Transform.Child(0).ChildCount);
    }

    [Fact]
    public void Walkers_that_are_asked_for_while_the_city_is_hidden_walk_once_it_shows()
    {
        Load("yard");
        var manager = NewManager();
        manager.SceneObject.Active = false;
        Want(2);
        manager.SceneObject.Active = true;
        var walkers = Walkers(manager);
        var doors = walkers.ConvertAll(walker => walker.Transform.LocalPosition);
        Frames(40, 0.05);
        var moved = walkers.Where((walker, i) => walker.Enabled && Vector3.Distance(walker.Transform.LocalPosition, doors[i]) > 10);
        Assert.Equal(2, moved.Count());
    }

    /// <summary>A star around point 5. Of its tips, 12 lies across the railway, and 3 is an entrance.</summary>
    static PathFinder Star()
    {
        float[][] points = [.. Enumerable.Range(1, 12).Select(n => new float[] { n, 0, 0 })];
        return new(new WalkerGraph(1, points, [[5, 1], [5, 4], [4, 2], [5, 3], [5, 12]], new() { [101] = 3 }).ToScene());
    }

    [Fact]
    public void Routes_avoid_the_way_back_other_walkers_and_a_forbidden_crossing()
    {
        var finder = Star();
        int EndOf(int walker, int cameFrom = -1, bool wantsBuilding = false)
        {
            finder.GetPathList(walker, 5, cameFrom, wantsBuilding, out _, out var end);
            return end;
        }
        IEnumerable<int> Ends(Func<int> draw) => Enumerable.Range(0, 60).Select(_ => draw()).Distinct().Order();

        Assert.Equal([2, 12], Ends(() => EndOf(1, cameFrom: 1)));
        Assert.Equal([3], Ends(() => EndOf(1, wantsBuilding: true)));
        MainCityPeopleManager.s_can_cross_train = false;
        Assert.Equal([1, 2], Ends(() => EndOf(1)));
        Assert.Equal([3 - EndOf(1)], Ends(() => EndOf(2)));
        Assert.Equal([1, 2, 3], Ends(() => EndOf(3)));          // all free routes are taken
        Assert.Equal([2, 4, 5], finder.GetPathList(4, 2, -1, false, out _, out _).Select(point => point.X));
    }

    [Fact]
    public void A_walker_without_a_route_ends_once()
    {
        var walker = new SceneObject("walker").Add<MainCityPeopleCtl>();
        var ends = 0;
        walker.pathFinder = Star();
        walker.SetEndListener((_, _) => ends++);
        walker.Walk(startPoint: 7);
        Frames(10);
        Assert.Equal((1, false), (ends, walker.Enabled));
    }

    [Fact]
    public void A_walker_can_be_put_elsewhere_on_its_route_and_into_another_state()
    {
        var walker = new SceneObject("walker").Add<MainCityPeopleCtl>();
        walker.pathFinder = Star();
        walker.speed = 0.01f;
        walker.Walk(startPoint: 2);
        walker.Relocate(3);
        Assert.Equal(2, walker.Transform.LocalPosition.X);

        walker.Relocate(2);             // the route's end, so the next route begins here
        walker.BeginWalk();
        walker.StartIdle();
        Frames(10, 0.1);
        Assert.Equal((5, MainCityPeopleCtl.WalkState.Idle), (walker.Transform.LocalPosition.X, walker.m_state));
        walker.BeginWalk();
        Frames(10, 0.1);
        Assert.NotEqual(5, walker.Transform.LocalPosition.X);
    }

    [Fact]
    public void Broken_files_are_one_error_each_and_sound_graphs_go_on()
    {
        WriteContent(Folder + "config.bundle/config.json", """{ "scene": 5 }""");
        WriteContent(Folder + "building_pathfinding/graph_1.bundle/graph_1.json", """{ "name": "graph_1", "points": [[0, 0, 0], [0, 0, 9], [1, 0, 1], [2, 0, 0], [7, 7, 7]], "edges": [[0, 1], [1, 3], [2, 0], [3, 2]] }""");
        WriteContent(Folder + "building_pathfinding/graph_2.bundle/graph_2.json", """{ "name": "graph_2", "points": [[0, 0, 0]], "edges": [[0, 1]] }""");
        Load();
        Expect("ui/scene/maincity/config is broken");
        NewManager();

        var house = new SceneObject("house");
        house.Add<PathAgent>();
        house.Add<BuildingPathFinding>();
        var answers = new List<string>();
        void Ask(int building, Vector3 to) => BuildingPathFinding.StartPath(building, new Vector3(-1, 0, 0), to,
            route => answers.Add(string.Join(' ', route.Select(point => point.X))));
        Ask(1, new Vector3(3, 0, 0));
        Expect("graph_2 is broken: Edge 0");
        Ask(2, Vector3.One);
        Ask(1, new Vector3(7));
        Assert.Equal([""], answers);
        Frames(2);
        Assert.Equal(["", "-1 0 1 2 3", ""], answers);
    }

    [Fact]
    public void Animation_events_reach_the_scripts()
    {
        var heard = new List<string>();
        MsgManager.SetMsgToLuaCbk((key, text) => heard.Add($"{key} {text}"));
        var city = new SceneObject("city");
        city.Add<MainSceneAnimationEvent>();
        city.Add<MainCityAnimatorCtl>();
        city.Send("TriggerEvent", "3");
        city.Send("TimeAgeOVer");
        Assert.Equal(["""MainCity:action_anim_event {"event_id":"3","event_name":"cg_animation"}""", "MainCity:action_time_age_over nothing"], heard);
    }
}
