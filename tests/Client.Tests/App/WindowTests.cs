using System.Collections;
using Client.App;
using Client.Common;
using Client.Common.Behaviours;
using Samples;
using Client.UI.Framework;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.App;

public sealed class WindowTests : Headless
{
    readonly List<string> _keys = [];

    public WindowTests()
    {
        Sample.AddResources("core");
        GamePlugin.Plugins.Add(("Hello", EnumPluginType.UI, typeof(HelloCtl)));
        PluginManager.RegistPlugin("Hello", (int)EnumPluginType.UI);
        ZVUIManager.Init(null);
        MsgManager.Passing += _keys.Add;
    }

    [Fact]
    public void A_message_becomes_an_action_with_its_parameters()
    {
        Hashtable? heard = null;
        MsgManager.AddListener("Hello_uiwindow:action_open:begin", table => heard = table);
        MsgManager.Broadcast("Hello:action_open", new Hashtable { ["id"] = 5 });
        Assert.Equal((5, "Hello", "action_open"), (heard!["id"], heard["module"], heard["controller_current_action"]));
        MsgManager.Broadcast("Hello:action_open", new Hashtable { ["module"] = "other" });
        Assert.Equal("other", heard["module"]);
        Frames(2);

        // Closing completes within the call, and one action handles all keys that differ only in their bracketed part.
        _keys.Clear();
        MsgManager.Broadcast("Hello:action_close");
        Assert.Equal("Hello_uiwindow:action_close:end", _keys[^1]);
        MsgManager.Broadcast("Hello:action_[12]adv_item");
        Assert.Equal("Hello_uiwindow:action__d_adv_item:end", _keys[^1]);
    }

    [Fact]
    public void Only_actions_can_be_called()
    {
        MsgManager.Broadcast("Hello:action_open");
        var window = ZVUIManager.GetWindow("Hello_uiwindow")!;
        using var log = new LogLines();
        foreach (var name in (string[])["StopRoutines", "RenderView", "action_execute", "action_nothing"]) MsgManager.Broadcast("Hello:" + name);
        Assert.Equal(["HelloCtl has no action 'StopRoutines'", "HelloCtl has no action 'RenderView'", "HelloCtl has no action 'action_execute'", "HelloCtl has no action 'action_nothing'"], log.Texts);
        Frames(2);
        Assert.True(window.SceneObject.Active);
    }

    [Theory]
    [InlineData(500, false)]
    [InlineData(501, true)]
    public void Large_windows_are_reported_when_they_hide(int objects, bool reported)
    {
        Const.IS_RELEASE = false;
        MsgManager.Broadcast("Hello:action_open");
        var window = ZVUIManager.GetWindow("Hello_uiwindow")!;
        while (Util.GetChildCount(window) < objects) _ = new SceneObject("part", window);
        using var log = new LogLines();
        ZVUIManager.UnInit();
        Assert.Equal(reported, log.Texts.Contains($"PREFAB_NODE_STAT:Hello_uiwindow, node:{objects}"));
        Const.IS_RELEASE = true;
    }

    [Fact]
    public void Animations_tell_the_window_in_which_they_play()
    {
        var scene = new SceneObject("city_scene");
        var window = new SceneObject("shop_uiwindow", scene.Transform);
        new SceneObject("door", window.Transform).Add<ZVCSharpAnimatorEvent>().TriggerEvent("open");
        new SceneObject("gate", scene.Transform).Add<ZVCSharpAnimatorEvent>().TriggerEvent("open");
        Assert.Equal(["shop:action_anim_event", "city:action_anim_event"], _keys);
        Expect("uiwindow not exist!");
        new SceneObject("alone").Add<ZVCSharpAnimatorEvent>().TriggerEvent("open");
    }
}
