using System.Collections;
using Client.App;
using Client.App.Windows;
using Client.Common;
using Client.Common.Behaviours;
using Client.UI.Framework;
using Client.UI.Framework.Views;
using Engine.Objects;
using Samples;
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
    public void The_base_actions_render_their_views_and_a_refresh_opens_the_window_again()
    {
        MsgManager.Broadcast("Hello:action_open");
        Frames(3);
        var window = ZVUIManager.GetWindow("Hello_uiwindow")!;
        Assert.DoesNotContain("Hello:action_open", After("action_refresh_adv_window"));
        _ = new SceneObject("adv_info_content_root", window);
        Assert.Contains("Hello:action_open", After("action_refresh_adv_window"));
        Assert.Contains("Hello_uiwindow:view_uninit:end", After("action_uninit"));
        Assert.Equal("Hello_uiwindow:action_adv_click_btn:end", After("action_adv_click_btn")[^1]);

        // The table that a controller sets replaces the view's own, also for a preview.
        var controller = window.Get<HelloCtl>()!;
        var param = new Hashtable { [BaseController.ACTION_SYSTEM] = "action_open" };
        Hashtable? shown = null;
        MsgManager.AddListener("Hello_uiwindow:preview_open:begin", table => shown = table);
        controller.SetParam(param);
        controller.PreRenderView(param);
        Assert.Same(param, shown);
        Expect("PreRenderView ERROR! Do not have action.");
        controller.PreRenderView([]);

        After("action_close");
        Assert.Equal(Util.GetChildCount(window), window.Get<HelloView>()!.TotalNodeCount());

        List<string> After(string action)
        {
            _keys.Clear();
            MsgManager.Broadcast("Hello:" + action);
            Frames(3);
            return _keys;
        }
    }

    [Fact]
    public void A_window_of_the_base_classes_only_announces_its_steps()
    {
        var window = new SceneObject("Bare_uiwindow");
        var view = window.Add<WindowBaseView>();
        var controller = window.Add<WindowBaseCtl>();
        foreach (var action in (string[])["action_init", "action_close"])
            controller.StartRoutine(controller.action_execute(new() { ["action"] = action }));
        foreach (var method in (string[])["view_open", "view_close", "view_set_adv_info"]) controller.RenderBase("action_open", method);
        view.SetCamera();
        view.SetAdvItemValue();
        Frames(2);
        Assert.Equal("action_init view_init action_close view_open view_close view_set_adv_info",
            string.Join(' ', _keys.Select(key => key.Split(':')).Where(key => key is ["Bare_uiwindow", _, "begin"]).Select(key => key[1])));

        var param = new Hashtable { ["old"] = 1 };
        view.SetParam(param);
        view.ClearParam();
        view.AddParam("new", 2);
        Assert.Equal(["new"], param.Keys.Cast<string>());
    }

    [Fact]
    public void A_message_shows_a_window_that_has_only_a_view_unless_it_is_forwarded_without_force()
    {
        var window = ZVUIManager.CreateWindow("Hello", true, null, 0)!.SceneObject;
        window.Get<HelloCtl>()!.DestroyNow();
        window.Add<ViewBaseLua>();
        MsgManager.AddListener("a:b", "Hello:action_peek", force_get: false);
        MsgManager.Broadcast("a:b");
        Assert.False(window.Active);
        MsgManager.Broadcast("Hello:action_open");
        Assert.True(window.Active);
    }

    [Fact]
    public void Only_actions_can_be_called()
    {
        MsgManager.Broadcast("Hello:action_open");
        var window = ZVUIManager.GetWindow("Hello_uiwindow")!;
        using var log = new LogLines();
        foreach (var name in (string[])["StopRoutines", "RenderView", "action_execute", "action_nothing"])
            MsgManager.Broadcast("Hello:" + name);
        Assert.Equal(["HelloCtl has no action 'StopRoutines'", "HelloCtl has no action 'RenderView'",
            "HelloCtl has no action 'action_execute'", "HelloCtl has no action 'action_nothing'"], log.Texts);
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
