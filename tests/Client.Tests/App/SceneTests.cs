using Engine.Objects;
using Engine.Scenes;
using Samples;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class SceneTests : Headless
{
    [Theory]
    [InlineData("formats")]
    [InlineData("lua")]
    public void A_scene_without_a_test_of_its_own_opens(string name)
    {
        Sample.Open(name);
        Frames(3);
        Assert.NotEmpty(Scene.Roots);
    }

    [Fact]
    public void Another_scene_leaves_only_survivors()
    {
        StartSampleServer();
        var survivor = new SceneObject("survivor") { SurvivesSceneSwitch = true };
        _ = new SceneObject("passing");
        Scene.Open("start");
        Assert.Equal(["survivor", "Game", "FightGame", "panel_init", "ui_root", "fastshadow", "BaseCameraRoot"],
            Scene.Roots.Select(r => r.SceneObject.Name));
        Frame();
        var roots = Scene.Roots.Take(7).ToList();
        Sample.Open("objects");
        Assert.True(Scene.Find("Game/CameraRoot")!.ActiveInHierarchy && survivor.IsAlive());
        Assert.All(roots, root => Assert.True(root.IsAlive()));
        Assert.NotNull(Client.App.Manager.GetManagerObj());
    }
}
