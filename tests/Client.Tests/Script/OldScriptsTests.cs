/*
 * Checks what a full client reload does to things that Lua scripts registered, opened or hid and
 * didn't clean up. xUnit makes a new instance for each test, so the constructor opens the start
 * scene and starts a LuaManager on near-empty modules before each one. A test then leaves
 * something behind through Run, mostly calls Reload, and looks at the C# side: callbacks, cameras,
 * windows or sockets. The reload goes through the "system:reload" message, so the client's own
 * listeners do the work, not the test.
 */
using System.Collections;
using System.Net;
using System.Net.Sockets;
using Client.App;
using Client.Presentation.Rendering;
using Client.Script;
using Client.Story.Graph;
using Client.UI.Framework;
using Client.UI.Widgets;
using Engine;
using Engine.Objects;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Script;

/// <summary>What scripts leave behind without cleaning up, when the real client reloads.</summary>
public sealed class OldScriptsTests : Scripted
{
    /// <summary>
    /// The modules are stored before the LuaManager is added, because adding it runs them. Its
    /// frame functions are empty, so whatever a test observes comes from its own script.
    /// </summary>
    public OldScriptsTests()
    {
        StartSampleServer();
        Scene.Open("start");
        Frames(2);
        Store("MockLua", "function Update() end function LateUpdate() end function FixedUpdate() end");
        Store("Main", "function Main() end");
        Scene.Find("Game")!.Add<LuaManager>();
    }

    static void Reload()
    {
        MsgManager.Broadcast("system:reload");
        Frames(2);
    }

    [Fact]
    public void No_old_script_is_called_after_a_reload()
    {
        var survivor = new SceneObject("world_scene");
        var button = survivor.Add<ZVUIEvent>();
        LuaManager.GameLua!.Globals.Set("button", button);
        // One function is hooked up in three ways: as the click callback for all controls, as this
        // button's own handler, and inside a repeating tween. Each would rename the object if it
        // outlived the reload.
        Run("""
            local Z = ZVTweenExtend
            local function touch() button.SceneObject.Name = 'touched_scene' end
            ZVUIEvent.SetClickCallback(touch)
            button.onClick = touch
            Z.Tween.Run(button.SceneObject, Z.Repeat.Create(Z.CallFunc.create(touch), 0))
            """);
        Frames(3);
        // Without this check the test would also pass if the script had never been hooked up at
        // all.
        Assert.Equal("touched_scene", survivor.Name);

        Reload();
        survivor.Name = "world_scene";
        // The click would reach a surviving click callback, and the frames after it a surviving
        // tween.
        button.OnClick();
        Frames(3);
        Assert.Equal("world_scene", survivor.Name);
    }

    [Fact]
    public void A_reload_releases_the_callbacks_that_hear_all_controls_and_those_set_while_shutting_down()
    {
        // The old environment has to be disposed of here, since that is when functions still held
        // by C# are reported in reloadData files.
        LuaManager.LuaNeedDispose = true;
        Run("""
            local function f() end
            ZVUIEvent.SetClickCallback(f) ZVUIEvent.SetPressCallback(f) ZVUIOnPressHandle.SetPressCallback(f)
            OnClickHandle.SetClickCallback(f) OnPressHandle.SetPressCallback(f) OnDragHandle.SetDragCallback(f)
            SceneCamera.onAllClick, SceneCamera.onAllDragStart, SceneCamera.onAllDragEnd = f, f, f
            ZVAnimatorEvent.SetAnimCallback(f) MainSceneAnimationEvent.SetAnimCallback(f)
            function UnInitGame() ZVUINew.TweenTo(0, 1, 60, 0, f, f) end
            """);
        Reload();
        LuaManager.ReleaseCachedLuaEnv();
        // Held functions are listed by chunk name and line, and Run names its chunk "test.lua".
        // Finding that name would mean that one of the callbacks above was still held.
        Assert.DoesNotContain("test.lua", string.Concat(Directory.GetFiles(Folders.Data, "reloadData_*.txt").Select(File.ReadAllText)));
    }

    [Fact]
    public void A_reload_shows_the_cameras_the_windows_root_and_its_layers_again()
    {
        Run("""
            local base, ui = URPBaseCamera.GetInstance():GetCamera(), ZVUIManager.uiCamera
            base.Enabled, ui.Enabled = false, false
            for _, part in ipairs({ base.Transform, base.Transform.Parent.Parent, ui.Transform, ui.Transform.Parent, ZVUIManager.root:Find("Loading") }) do
                part.SceneObject.Active = false
            end
            """);
        Reload();
        Assert.True(URPBaseCamera.GetInstance()!.GetCamera().IsOn);
        Assert.True(ZVUIManager.uiCamera!.IsOn);
        Assert.All(ZVUIManager.GetAllLayerTrans(), static layer => Assert.True(layer.SceneObject.ActiveInHierarchy));
    }

    [Fact]
    public void Neither_windows_nor_a_story_lie_over_the_picture_of_a_reload()
    {
        Allow("label_font");            // this client has downloaded nothing, so the story's texts keep their template's font
        StoryGameMgr.Play("Story/Landing");
        Frames(2);
        var story = StoryGameMgr.Instance!.SceneObject;
        MsgManager.Broadcast("Error:action_open", new Hashtable { ["content"] = "old" });
        Frames(2);
        var box = ZVUIManager.GetWindow("Error_uiwindow")!.SceneObject;
        Assert.Equal((true, true), (story.ActiveInHierarchy, box.ActiveInHierarchy));
        // The message is sent without the frames that Reload adds, so the story and the window
        // must be hidden by the time Broadcast returns.
        MsgManager.Broadcast("system:reload");
        Assert.Equal((false, false), (story.ActiveInHierarchy, box.ActiveInHierarchy));
    }

    [Theory]
    [InlineData("link = NetSocket('[old]', NetSocketHeartbeat()) link:Init() link:Connect(false, '127.0.0.1', port)")]
    [InlineData("link = NetClient() link:CreateConnection(EConnType.TCP, 7) link:Connect(7, '127.0.0.1', port)")]
    public void A_reload_closes_the_connections_that_scripts_left_open(string connect)
    {
        // Port 0 lets the system pick a free port, which the script then receives as a global.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Run($"port = {((IPEndPoint)listener.LocalEndpoint).Port} {connect}");
        using var peer = listener.AcceptSocket();
        Reload();
        // Poll returns as soon as the client's end closes, so the 30 seconds are spent only on a
        // failure.
        Assert.True(peer.Poll(TimeSpan.FromSeconds(30), SelectMode.SelectRead), "The connection is still open");
    }
}
