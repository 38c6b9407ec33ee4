using System.Collections;
using Client.App;
using Client.Data;
using Client.Tools.TestScenes.Core;
using Client.UI.Framework;
using Engine;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.App;

public sealed class GameTests : WholeClient
{
    /// <summary>What every start of this build logs: a setting without a default, and plugins that don't exist yet.</summary>
    public static readonly string[] StartErrors =
    [
        "no default!!!LocalHostPortString", "OBJ IS NULL",
        "not exist.]: LogUtil", "not exist.]: Error", "not exist.]: Loading", "not exist.]: PrivacyAsk",
    ];

    readonly List<string> _keys = [];

    public GameTests()
    {
        Const.GAME_INIT_FINISH = false;
        MsgManager.Passing += _keys.Add;
    }

    public override void Dispose()
    {
        MsgManager.Passing -= _keys.Add;
        base.Dispose();
        GamePlugin.Plugins.RemoveAll(p => p.Name == "Hello");
        Const.IS_RELEASE = true;
        UrlReplaceModel.BACKSTAGE_SELECT = BACKSTAGE_SELECT_TYPE.dev;
    }

    void ExpectStart(int settingsReads = 1)
    {
        Array.ForEach(StartErrors, Expect);
        for (var i = 1; i < settingsReads; i++) Array.ForEach(StartErrors[..2], Expect);
    }

    void Reload()
    {
        ExpectStart(settingsReads: 2);
        MsgManager.Broadcast("system:reload");
        MsgManager.Broadcast("system:reload");              // while the first one runs
        UtilUserData.LoginTime = 5;                         // of a late answer
        Frames(2);
        Assert.Equal(0, UtilUserData.LoginTime);
    }

    [Fact]
    public void The_core_scene_tells_its_steps()
    {
        var output = Console.Out;
        using var told = new StringWriter();
        Console.SetOut(told);
        Scene.Open("core");
        ExpectStart();
        for (var i = 0; i < 2; i++) ExpectStart(settingsReads: 2);
        while (!Host.QuitRequested && Engine.Frames.Clock.Frame < 2000) Frame();
        Console.SetOut(output);
        Assert.Equal(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "App", "core.txt")), told.ToString());

        ExpectStart();
        _keys.Clear();
        Console.SetOut(told);
        Scene.Open("core");
        Frames(10);
        Console.SetOut(output);
        Assert.Contains("Runs that config.json knows: 1", told.ToString().Split('\n')[^30..]);
    }

    [Fact]
    public void Nothing_of_the_old_run_survives_a_reload()
    {
        GamePlugin.Plugins.Add(("Hello", EnumPluginType.UI, typeof(HelloCtl)));
        ExpectStart();
        Scene.Open("start");
        Frames(3);

        // One that can't begin doesn't keep the next ones from running.
        Expect("'Game' is inactive");
        Scene.Find("Game")!.Active = false;
        MsgManager.Broadcast("system:reload");
        Scene.Find("Game")!.Active = true;

        var woken = 0;
        for (var run = 0; run < 2; run++)
        {
            MsgManager.Broadcast("Hello:action_open", []);
            var window = ZVUIManager.CreateWindow("Hello", false, null, 0)!;
            window.Get<HelloCtl>()!.StartRoutine(Sleep());
            MsgManager.AddListener("a:b", () => woken++);
            _keys.Clear();
            Reload();
            Assert.Single(_keys, "system:game_load");
            Assert.DoesNotContain("AMeau:action_open", _keys);
            Assert.False(window.SceneObject.Active);
        }
        MsgManager.Broadcast("a:b");
        MsgManager.Broadcast("Hello:action_open", []);
        Frames(120);
        Assert.Equal(0, woken);
        Assert.Single(Scene.Roots, r => r.SceneObject.Name == "ManagerHelper");

        IEnumerator Sleep()
        {
            yield return Wait.Seconds(1);
            woken++;
        }
    }

    [Theory]
    [InlineData(-1, 60)]
    [InlineData(0, 30)]
    [InlineData(1, 60)]
    public void The_devices_level_decides_about_the_frame_rate(int level, int rate)
    {
        File.WriteAllText(Path.Combine(Folders.Data, "config.json"), $$"""{"DeviceType":{{level}}}""");
        ExpectStart();
        Scene.Open("start");
        Frame();
        Assert.Equal(rate, Host.Window.FrameRate);
        Assert.Contains("AMeau:action_open", _keys);

        // A released build goes on by itself.
        Const.IS_RELEASE = true;
        _keys.Clear();
        Scene.Find("Game")!.Get<GameMain>()!.GameStartLoad();
        Assert.Equal(["system:game_load"], _keys);
        Assert.Equal(BACKSTAGE_SELECT_TYPE.online, UrlReplaceModel.BACKSTAGE_SELECT);
    }

    [Fact]
    public void A_manager_that_fails_to_stop_lets_the_others_stop()
    {
        Expect("Bad failed to stop");
        var stopped = false;
        Manager.Stop([("Bad", () => throw new InvalidOperationException()), ("Good", () => stopped = true)]);
        Assert.True(stopped);

        ExpectStart();
        Scene.Open("start");
        Frame();
        var helper = Manager.GetManagerObj()!;
        Manager.UnInit();
        Assert.Equal((false, null, null), (helper.IsAlive(), Manager.GetManagerObj(), PluginManager.GetPlugin("AMeau")));
    }
}
