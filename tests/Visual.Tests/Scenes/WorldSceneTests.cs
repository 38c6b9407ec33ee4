using Client.Script;
using Client.UI.Framework;
using Client.WorldMap.Borders;
using Engine.Drawing;
using Engine.Scenes;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class WorldSceneTests() : Drawn(1334, 750)
{
    [Fact]
    public void Each_view_zone_looks_as_designed()
    {
        StartSampleServer("world");
        Sample.Open("world");
        PlayUntil(() => ZVUIManager.GetViewTrans("World") != null);
        var map = Scene.Find("world_scene/world")!.Transform;

        // Marches follow the server's clock, and other places add buttons to the top bar, so both are left out.
        Run("require('world.marches').take_table({ marches = {} }); require('shared.windows').close(require 'top_bar')");
        PlayUntil(() => !map.Require<AllianceTerritoryBorderGenerator>("lines").IsBusy
            && !map.Require<AllianceTerritoryBorderGenerator>("bands").IsBusy);

        // Clouds and water would drift with the time that the start took.
        foreach (var sheet in (string[])["ground/body", "fog/body"]) map.Require<Renderer>(sheet).Properties.SetFloat("_Time", 0);
        Assert.All([(Name: "near", Place: "50.5, 23.7, 4.2"), (Name: "middle", Place: "49, 21, 14"),
            (Name: "far", Place: "49, 22, 70")], zone =>
        {
            Run($"require('world.camera').look_at({zone.Place})");
            Frames(2, 0.3);
            PlayUntil(() => Run("return require('world.cells').are_filled()") is [true]);
            Frames(2, 0.3);
            Check("world-" + zone.Name);
        });
    }

    static object?[] Run(string chunk) => LuaManager.GameLua!.Run(chunk, "test");
}
