using System.Numerics;
using Client.App;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Client.UI.Kit.Bars;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Xunit;

namespace Client.Tests.UI;

/// <summary>The older kit's window pool, cameras, bars and label effect.</summary>
public sealed class OlderWindowTests : UITest
{
    public OlderWindowTests()
    {
        Client.Resources.Older.ResourceManager.Init();
        WindowManager.Init();
    }

    static UICameraManeger Cameras => UICameraManeger.GetInstance();

    static CameraQueueObj Open(int depth = 0) =>
        Cameras.GetCamera(new SceneObject("Old_uiwindow", WindowManager.s_root).Transform, true, depth);

    [Fact]
    public void Windows_get_rising_depths_and_the_highest_free_layer()
    {
        var first = Open();
        var fixedOne = Open(50);
        var third = Open();
        Assert.Equal([(13, 20), (14, 50), (15, 34)],
            new[] { first, fixedOne, third }.Select(record => (record.m_layer, record.m_camera_depth)));
        Assert.Same(first, Cameras.GetCamera(first.m_uiwindow!, true, 0));
        Assert.Equal(1 << 15, third.m_camera!.Get<Camera>()!.CullingMask);
        Assert.True(Cameras.ReturnCamera(first, false) && Cameras.ReturnCamera(third, false));
        Assert.Equal([15, 13, .. Enumerable.Range(16, 16)], Enumerable.Range(0, 18).Select(_ => Open().m_layer));
        Expect("no free layer.");
        Assert.Equal(12, Open().m_layer);
    }

    [Fact]
    public void Scroll_panels_move_aside_until_their_window_returns_its_camera()
    {
        var window = Open();
        var panels = Enumerable.Range(0, 14).Select(_ => Box("panel", window.m_uiwindow, x: 10)).ToList();
        Expect("Scroll view camera use over!");
        Assert.Equal([.. Enumerable.Range(21, 13), 0], panels.Select(panel => Cameras.GetCamera(panel, false, 0).m_camera_depth).ToList());
        Assert.Equal([1510, 3020], panels.Take(2).Select(panel => panel.LocalPosition.X));
        Cameras.ReturnCamera(window, false);
        Assert.All(panels, panel => Assert.Equal(10, panel.LocalPosition.X));
    }

    [Fact]
    public void A_window_falls_back_to_the_default_template_and_its_plugin_hears_of_its_life()
    {
        var keys = new List<string>();
        MsgManager.Passing += keys.Add;
        Assert.Null(WindowManager.GetPluginTrans("Error", false, null));
        var window = WindowManager.GetPluginTrans("Error", true, null);
        Assert.Same(WindowManager.s_root, window!.Parent);
        Assert.Same(window, WindowManager.GetPluginTrans("Error", false, ""));
        WindowManager.UnInit();
        Assert.Equal(["Error:action_init", "Error:action_uninit"], keys);
        Assert.True(window == null);
    }

    static KitSlider Slider()
    {
        var page = Box("page", Root);
        var slider = Box("bar", page).SceneObject.Add<KitSlider>();
        slider.Foreground = Sprite("fore");
        slider.Background = Sprite("back");
        return slider;

        KitSprite Sprite(string name)
        {
            var rect = RectTransform.Create(name, page);
            rect.SizeDelta = new Vector2(500, 20);
            return rect.SceneObject.Add<KitSprite>();
        }
    }

    [Theory]
    [InlineData(-5, 0)]
    [InlineData(150, 0.5f)]
    [InlineData(300, 1)]
    public void A_segmented_bar_gives_each_step_an_equal_share(int current, float rate)
    {
        var slider = Slider();
        Box("exp_value", slider.Transform);
        var thumb = Box("thumb", slider.Transform);
        slider.Thumb = thumb;
        List<int> thresholds = [100, 200, 300];
        var bar = slider.SceneObject.Add<MyProgress>();
        bar.InitProgress(thresholds, 0);
        bar.InitProgress(thresholds, current);
        Assert.Equal((3, rate, rate * 500), (thresholds.Count, ((KitSprite)slider.Foreground!).FillAmount, thumb.LocalPosition.X));
        Assert.Equal([0, 166, 332, 498],
            Enumerable.Range(2, slider.Transform.ChildCount - 2).Select(i => slider.Transform.Child(i).LocalPosition.X));
    }

    [Fact]
    public void A_bar_with_margins_shows_a_small_value_only_at_first()
    {
        var slider = Slider();
        RectTransform.Create("label_desc", Box("marker", slider.Transform)).SceneObject.Add<KitLabel>();
        var bar = slider.SceneObject.Add<MyOffsetProgress>();
        bar.offset = 0.1f;
        bar.InitProgress([1000, 2000], 1);
        Assert.Equal((0.01f, "(2,000)", 200),
            (slider.Value, UiUtil.GetLabel(slider.Transform.Child(1)), slider.Transform.Child(1).LocalPosition.X));
        bar.SetSliderValue(1500);
        Assert.Equal((0.75f, 12.5f), (slider.Value, slider.Foreground!.Transform.LocalPosition.X));
    }

    [Fact]
    public void A_growing_bar_laps_and_reports_its_finish_once()
    {
        var slider = Slider();
        var growth = slider.SceneObject.Add<ProgressAnimation>();
        var laps = 0;
        var finishes = 0;
        growth.m_slider = slider;
        growth.onProgressAnimationChange = () => laps += slider.Value == 0 ? 1 : 0;
        growth.onProgressAnimationFinish = () => finishes++;
        growth.AddProgressAnimation(1, 2);
        for (var i = 0; i < 50; i++)
        {
            Frame(0.1);
            growth.ProgressGrowUp();
        }
        Assert.Equal((2, 1, 1f), (laps, finishes, slider.Value));
    }

    [Fact]
    public void A_label_runs_through_its_texts_and_is_restored()
    {
        var label = RectTransform.Create("label", Root).SceneObject.Add<KitLabel>();
        label.RectTransform.Pivot = Vector2.Zero;
        label.RectTransform.SizeDelta = new Vector2(100, 40);
        var before = (label.FontSize, label.Overflow, label.RectTransform.SizeDelta, label.Transform.LocalScale);
        var effect = label.SceneObject.Add<MyFontAnimation>();
        var seen = new List<string>();
        Start();
        Run("""
            local function get(kind) return ZVUINew.GetComponent(kind, ZVUIManager.root, "label") end
            get("MyFontAnimation"):Init(get("KitLabel"), 16, 48, 0.1, { "a", "b", "c" }, 0.3)
            """);
        effect.animationOver = () => seen.Add("over");
        effect.Play();
        Near(50, 20, label.RectTransform.AnchoredPosition);           // it pops from its middle
        for (var i = 0; i < 60; i++, seen.Add($"{label.Content}{label.FontSize}")) Frame();
        Assert.Equal(["48", "a48", "b48", "c48", "over", "c14"], seen.Distinct());
        Assert.Equal(before, (label.FontSize, label.Overflow, label.RectTransform.SizeDelta, label.Transform.LocalScale));
        Assert.True(effect == null);
    }

    [Fact]
    public void A_special_camera_takes_its_panels_aside_and_gives_them_back()
    {
        var window = Open();
        var camera = new SceneObject("camera", window.m_uiwindow).Add<Camera>();
        var panel = Box("panel", window.m_uiwindow, x: 10);
        var info = new ScrollInfo(panel, 0, 0, 10);
        var record = Cameras.HandleSpeicialCamera(camera.Transform, info);
        Assert.Equal((21, 1 << 13, 13, 1510), (camera.Depth, camera.CullingMask, panel.SceneObject.Layer, panel.LocalPosition.X));
        UICameraManeger.ReturnSpecialCamera(record, info);
        Assert.Equal(10, panel.LocalPosition.X);
    }
}
