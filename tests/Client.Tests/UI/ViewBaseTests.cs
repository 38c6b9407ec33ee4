using System.Numerics;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Views;
using Client.UI.Widgets;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI;

public sealed class ViewBaseTests : UITest
{
    sealed class Listener : Behaviour, IUIWindowListener
    {
        public Action<string> Tell { get; set; } = null!;

        public void OnWindowOpen(bool isFirstOpen) => Tell(isFirstOpen ? "first" : "open");

        public void OnWindowClose() => Tell("close");
    }

    [Theory]
    [InlineData(2400, 1080, 0, "shop_page", 1666.67f, 750, true)]
    [InlineData(2400, 1080, 80, "shop_page", 1555.56f, 750, true)]
    [InlineData(1024, 768, 0, "shop_page", 1334, 1000.5f, true)]
    [InlineData(2400, 1080, 0, "shop_pop_page", 1666.67f, 750, false)]
    public void A_window_fits_the_screen_when_it_wakes(int screenWidth, int screenHeight, int notch, string pageName, float width,
        float height, bool isFull)
    {
        UseScreen(screenWidth, screenHeight, notch);
        var root = Window("Shop").Transform;
        var page = Box(pageName, root);
        foreach (var name in (string[])["head", "body", "foot"]) Box(name, page, 1000, 80);
        Box("cutbar_img", Box("win_title_root", page.Find("head")), 1000, 2).SceneObject.Add<Image>();
        var fill = Box("fill", root, 10, 30).SceneObject.Add<ZVUIFillParent>();
        fill.FillWidth = true;
        fill.PaddingWidth = 20;
        root.SceneObject.Add<ZVUILayout>();
        var pinned = Box("pinned", root).SceneObject.Add<ZVUILayout>();
        pinned.align = ZVUILayout.Align.TopRight;

        var view = root.SceneObject.Add<ViewBaseCSharp>();
        Near(width, height, ZVUINew.GetRectTransformSize(root, null));
        Assert.Equal((isFull, false), (view.IsFullView(), fill.IsAlive()));
        Near(isFull ? width : 1000, 80, ZVUINew.GetRectTransformSize(page, "foot"));
        Near(isFull ? (int)width : 1000, 2, ZVUINew.GetRectTransformSize(page, "head/win_title_root/cutbar_img"));
        Near(width - 20, 30, ZVUINew.GetRectTransformSize(root, "fill"));
        Near(width / 2 - 50, height / 2 - 50, new(pinned.Transform.LocalPosition.X, pinned.Transform.LocalPosition.Y));
    }

    [Fact]
    public void A_window_is_laid_out_with_its_localized_texts()
    {
        ZVDynDoc.SetDocLabel(new() { [7] = "A text that is much longer than the box in which it stood" });
        var root = Window("Shop").Transform;
        root.SceneObject.Active = false;
        root.SceneObject.Add<ViewBaseLua>();
        root.SceneObject.Add<ZVUILayout>();
        var label = Box("label", root, 40, 20).SceneObject;
        label.Add<ZVUIImgText>().HorizontalOverflow = true;
        label.Add<ZVUITextAutoSize>();
        label.Add<ZVDynDoc>().m_id = 7;
        var icon = Box("icon", root, 20, 20).SceneObject;
        foreach (var part in (SceneObject[])[label, icon]) part.Add<ZVUILayout>().align = ZVUILayout.Align.Auto;

        root.SceneObject.Active = true;
        var width = ((RectTransform)label.Transform).Rect.Width;
        Assert.InRange(width, 200, 1300);
        Near(label.Transform.LocalPosition.X + width / 2 + 10, label.Transform.LocalPosition.Y, icon.Transform.LocalPosition.AsVector2());
    }

    [Fact]
    public void Listeners_hear_of_each_show_and_hide_in_order()
    {
        var root = Window("Shop").Transform;
        var view = root.SceneObject.Add<ViewBaseLua>();
        var heard = new List<string>();
        Listener Register(string name)
        {
            var listener = Box(name, root).SceneObject.Add<Listener>();
            listener.Tell = what => heard.Add($"{name} {what}");
            ZVUINew.RegisterUIWindowListener(listener.Transform, listener);
            ZVUINew.RegisterUIWindowListener(listener.Transform, listener);
            return listener;
        }
        var waker = Register("waker");
        var leaver = Register("a");
        Register("gone").DestroyNow();
        waker.Tell = _ => { Register("b"); waker.DestroyNow(); };

        view.SetAdaptLayerShow(root, true);
        view.SetAdaptLayerShow(root, false);
        ZVUINew.UnRegisterUIWindowListener(root, leaver);
        view.SetAdaptLayerShow(root, true);
        Assert.Equal(["a first", "a close", "b close", "b open"], heard);
    }

    [Fact]
    public void Scripts_hear_of_frames_touches_and_depths_until_the_reload()
    {
        var root = Window("Shop").Transform;
        root.SceneObject.Add<ZVUILayerAdapter>();
        root.SceneObject.Add<ViewBaseLua>();
        Box("inside", root).SceneObject.Add<Image>();
        Box("outside", Window("Mail").Transform, x: 200).SceneObject.Add<Image>();
        var host = Start();
        Run("""
            frames, lates, heard = 0, 0, ""
            local function hear(kind) return function(hit) heard = heard .. kind .. ":" .. (hit and hit.Name or "nothing") .. " " end end
            view = ZVUIManager.GetViewTrans("Shop").SceneObject:Get("ViewBaseLua")
            view.UpdateCallback = function() frames = frames + 1 end
            view.LateUpdateCallback = function() lates = lates + 1 end
            view:SetTouchSelfCallback(hear("self"))
            view:SetTouchOtherCallback(hear("other"))
            ViewBase.SetCameraCallback(function(trans, _, show) hear(tostring(show))(trans) end)
            view:SetWinDepth(2000)
            """);
        Tap(0, 0);
        Tap(200, 0);
        Run("view:SetAdaptLayerShow(view.Transform, false)");
        Tap(0, 0);
        Run("view.SceneObject.Active = false; view:SetWinAutoDepth(3, 5); view.SceneObject.Active = true");
        const string Heard = "9 9 true:Shop_uiwindow self:inside other:outside other:nothing false:Shop_uiwindow ";
        Assert.Equal(Heard, Eval("frames .. ' ' .. lates .. ' ' .. heard"));

        // The old environment stays open until the next one has loaded.
        ModelReload.LuaReferenceRelease();
        host.UnInit();
        Tap(0, 0);
        ZVUIManager.UnInit();
        Assert.Equal(Heard, Eval("frames .. ' ' .. lates .. ' ' .. heard"));
    }

    [Fact]
    public void The_layout_scene_plays()
    {
        Restart();
        var told = PlaySample("layout");
        Assert.Contains("Outside: Ferry_uiwindow/card", told);
        Assert.Contains("Camera of Tale_uiwindow: depth 3000, true", told);
    }
}
