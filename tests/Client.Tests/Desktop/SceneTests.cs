using Client.Tests.App;
using Engine.Objects;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Desktop;

public sealed class SceneTests : WholeClient
{
    [Fact]
    public void Every_scene_opens()
    {
        Assert.Contains("start", Scene.Names);
        foreach (var name in Scene.Names)
        {
            if (name is "start" or "core" or "scripts" or "frames" or "net" or "tables") Array.ForEach(GameTests.StartErrors, Expect);
            Scene.Open(name);
            Assert.NotEmpty(Scene.Roots);
            Frames(3);
        }
    }

    [Fact]
    public void Another_scene_leaves_only_survivors()
    {
        var survivor = new SceneObject("survivor") { SurvivesSceneSwitch = true };
        _ = new SceneObject("passing");
        Scene.Open("start");
        Assert.Equal(["survivor", "Game", "FightGame", "panel_init", "ui_root", "fastshadow", "BaseCameraRoot"], Scene.Roots.Select(r => r.SceneObject.Name));
        Assert.True(Scene.Find("Game/CameraRoot")!.ActiveInHierarchy && survivor.IsAlive());
    }
}
