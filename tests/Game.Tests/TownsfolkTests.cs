using System.Collections;
using Client.App;
using Client.City.Figures.Managers;
using Client.City.Paths;
using Client.Common;
using DevServer.Game;
using Engine.Scenes;
using Samples;
using TinyJSON;
using Xunit;

namespace Game.Tests;

public sealed class TownsfolkTests : GameTest
{
    [Fact]
    public void Every_townsman_starts_where_the_well_can_be_reached()
    {
        StartSampleServer();
        Walk(Road.Start());
        var grid = Scene.Find("city_scene/town/people")!.Get<NpcMgr>()!.LoadedGrid!;
        List<GridCell> starts = [];
        Callback<Hashtable> note = request => starts.Add(grid.Find(new Parser().Load((string)request["str"]!)!.Int("ori_id"))!.Value.Cell);
        MsgManager.AddListener("MainCityNpc:action_add_random_npc", note);
        Sight.Ask("require('city.people').populate()");
        Assert.NotEmpty(starts);
        Assert.All(starts, start =>
        {
            List<GridCell> route = [];
            grid.FindRoute(start, new GridCell(40, 36), ignoresDiagonals: false, route);
            Assert.True(grid.CanWalk(start) && route.Count > 0, $"{start} is no place to start from");
        });
    }
}
