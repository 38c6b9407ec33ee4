using System.Collections;
using Client.App;
using Client.Data;
using Client.Script;
using Client.UI.Framework;
using Engine;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Samples;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class GameTests : Headless
{
    readonly List<string> _keys = [];

    public GameTests()
    {
        StartSampleServer();
        MsgManager.Passing += _keys.Add;
    }

    void Reload()
    {
        MsgManager.Broadcast("system:reload");
        MsgManager.Broadcast("system:reload");              // a second reload during the first
        UtilUserData.LoginTime = 5;                         // as a late response would set it
        Frames(2);
        Assert.Equal(0, UtilUserData.LoginTime);
    }

    [Fact]
    public void The_core_scene_tells_its_steps()
    {
        Assert.Equal(File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "App", "core.txt")), PlaySample("core"));
        Restart();
        Assert.Contains("Runs that config.json knows: 1", PlaySample("core"));
    }

    [Fact]
    public void Nothing_of_the_old_run_survives_a_reload()
    {
        Sample.AddResources("core");
        GamePlugin.Plugins.Add(("Hello", EnumPluginType.UI, typeof(HelloCtl)));
        Scene.Open("start");
        Frames(3);

        // A reload that fails to start doesn't block later ones.
        Expect("'Game' is inactive");
        Scene.Find("Game")!.Active = false;
        MsgManager.Broadcast("system:reload");
        Scene.Find("Game")!.Active = true;

        var woken = 0;
        for (var run = 0; run < 2; run++)
        {
            MsgManager.Broadcast("Hello:action_open", []);
            var window = ZVUIManager.GetWindow("Hello_uiwindow")!;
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
        var end = Engine.Frames.Clock.Time + 2;
        PlayUntil(() => Engine.Frames.Clock.Time > end);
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
        Scene.Open("start");
        Frame();
        foreach (var isPaused in (bool[])[true, false])
        {
            ((Engine.Devices.NoWindow)Host.Window).Minimised = isPaused;
            Frame();
        }
        Assert.Equal(rate, Host.Window.FrameRate);
        Assert.Contains("AMeau:action_open", _keys);

        // A release build skips the developer menu and loads the game.
        Const.IS_RELEASE = true;
        _keys.Clear();
        Scene.Find("Game")!.Get<GameMain>()!.GameStartLoad();
        Assert.Equal(["system:game_load", "Loading:action_open"], _keys.Take(2));
        Assert.Equal(BACKSTAGE_SELECT_TYPE.online, UrlReplaceModel.BACKSTAGE_SELECT);
    }

    [Fact]
    public void A_manager_that_fails_to_stop_lets_the_others_stop()
    {
        Expect("Bad failed to stop");
        var stopped = false;
        Teardown.Stop([("Bad", () => throw new InvalidOperationException()), ("Good", () => stopped = true)]);
        Assert.True(stopped);

        Scene.Open("start");
        Frame();
        var helper = Manager.GetManagerObj()!;
        Manager.UnInit();
        Assert.Equal((false, null, null), (helper.IsAlive(), Manager.GetManagerObj(), PluginManager.GetPlugin("AMeau")));
    }

    [Fact]
    public void Scripts_stop_and_start_the_reduced_set_of_managers()
    {
        ConfigUtil.Init();
        Manager.Init();
        Frames(2);
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        Assert.Equal([true, null],
            lua.Run("local old = ZVUtil.GetManagerObj() Manager.ManagerUnInit() return IsNull(old), ZVUtil.GetManagerObj()", "stop"));
        Assert.Null(PluginManager.GetPlugin("Error"));
        Frames(2);
        Assert.Equal(["ManagerHelper"], lua.Run("Manager.ManagerInit() Manager.ResetLua() return ZVUtil.GetManagerObj().Name", "start"));
        Assert.Equal("Error", PluginManager.GetPlugin("Error")!.GetPluginName());
        MsgManager.Broadcast("Error:action_open", new Hashtable { ["content"] = "again" });
        Frames(3);
        Assert.Contains("Error_uiwindow:view_open:end", _keys);
    }

    [Fact]
    public void An_object_can_show_the_build_configuration()
    {
        Const.NEED_DAYNIGHT = true;
        var shown = new SceneObject("constants").Add<ConstPropety>();
        Assert.Equal((false, true, Const.META_VERSION), (shown.IS_RELEASE, shown.NEED_DAYNIGHT, shown.META_VERSION));
    }

    [Fact]
    public void A_manager_that_fails_to_start_ends_the_program()
    {
        GamePlugin.Plugins.Add(("Bad", EnumPluginType.SYSTEM, typeof(IDisposable)));
        Expect("The client can't start: Plugins failed to start");
        Scene.Open("start");
        Frame();
        Assert.Equal((true, 1), (Host.QuitRequested, Host.ExitCode));
    }
}
