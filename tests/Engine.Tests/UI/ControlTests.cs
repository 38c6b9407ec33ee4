using System.Numerics;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;
using Xunit;

namespace Engine.Tests.UI;

public sealed class ControlTests : CanvasScene
{
    public ControlTests() => Root.SceneObject.Add<CanvasRayCaster>();

    /// <summary>Adds a scroll view 200 high, whose content is 1000 high and starts at the top.</summary>
    ScrollRect AddScroll()
    {
        Add<Image>("scroll", 0, 0, 200, 200);
        var scroll = Root.Find("scroll")!.SceneObject.Add<ScrollRect>();
        var content = RectTransform.Create("content", scroll.Transform);
        content.AnchorMin = new Vector2(0, 1);
        content.AnchorMax = new Vector2(1, 1);
        content.Pivot = new Vector2(0, 1);
        content.SizeDelta = new Vector2(0, 1000);
        content.AnchoredPosition = Vector2.Zero;
        scroll.Content = content;
        scroll.Horizontal = false;
        return scroll;
    }

    /// <summary>Each row has the pointer's steps and the content's expected position after them.</summary>
    [Theory]
    [InlineData(true, false, "d0,0 m0,30", 20)]
    [InlineData(true, false, "d0,0 m0,30 m50,100 u50,100", 90)]
    [InlineData(false, false, "d0,0 m0,-50", 0)]
    [InlineData(false, false, "d0,0 m0,1500", 800)]
    [InlineData(true, false, "d0,0 m0,-50", -19.82f)]               // overscroll is damped
    [InlineData(true, false, "m0,0 w0,-2", 200)]
    [InlineData(true, false, "m0,0 w0,2", 0)]
    public void Content_follows_the_pointer(bool elastic, bool inertia, string steps, float position)
    {
        var scroll = AddScroll();
        scroll.Elastic = elastic;
        scroll.Inertia = inertia;
        foreach (var step in steps.Split(' ')) Do(step);
        if (steps.Contains('w')) Frames(30);            // the wheel glides
        Assert.Equal(position, scroll.Content!.AnchoredPosition.Y, 0.1f);
        Assert.Equal(0, scroll.Content.AnchoredPosition.X);
    }

    [Fact]
    public void Flung_content_slows_down_and_pulled_content_returns()
    {
        var scroll = AddScroll();
        Do("d0,0");
        for (var i = 1; i <= 10; i++) Do($"m0,{i * 10}");
        Do("u0,100");
        var speed = scroll.Velocity.Y;
        Assert.InRange(speed, 300, 610);
        Frames(60);
        Assert.Equal(speed * 0.135f, scroll.Velocity.Y, 3f);
        Do("d0,0");
        Assert.Equal(Vector2.Zero, scroll.Velocity);
        Do("u0,0");

        scroll.Content!.AnchoredPosition = new Vector2(0, 900);
        Frames(60);
        Assert.Equal(800, scroll.Content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void Every_move_of_the_content_is_told_once_in_the_late_step()
    {
        var scroll = AddScroll();
        Frame();
        var told = new List<float>();
        scroll.ValueChanged += p => told.Add(p.Y);
        scroll.Content!.AnchoredPosition = new Vector2(0, 10);
        scroll.Content.AnchoredPosition = new Vector2(0, 20);
        Assert.Empty(told);
        Frames(3);
        Assert.Equal([20], told);
    }

    [Theory]
    [InlineData(SliderDirection.LeftToRight, "d50,0", 75)]
    [InlineData(SliderDirection.RightToLeft, "d50,0", 25)]
    [InlineData(SliderDirection.BottomToTop, "d0,-50", 25)]
    [InlineData(SliderDirection.TopToBottom, "d0,-50", 75)]
    [InlineData(SliderDirection.LeftToRight, "d5,0", 50)]           // on the handle: nothing moves yet
    [InlineData(SliderDirection.LeftToRight, "d5,0 m6,0", 51)]
    [InlineData(SliderDirection.LeftToRight, "d50,0 m500,0", 100)]
    public void A_slider_follows_the_pointer(SliderDirection direction, string steps, float value)
    {
        Add<Image>("slider", 0, 0, 200, 200);
        var slider = Root.Find("slider")!.SceneObject.Add<Slider>();
        slider.MaxValue = 100;
        slider.WholeNumbers = true;
        slider.Direction = direction;
        slider.HandleRect = Add<Image>("handle", 0, 0, 20, 20, slider.Transform).RectTransform;
        slider.FillRect = Add<Image>("fill", 0, 0, 0, 0, slider.Transform).RectTransform;
        slider.SetSilently(50);
        var told = new List<float>();
        slider.ValueChanged += told.Add;
        foreach (var step in steps.Split(' ')) Do(step);
        Assert.Equal(value, slider.Value);
        Assert.Equal(value == 50 ? [] : [value], told.TakeLast(1));
        var filled = slider.FillRect.AnchorMax - slider.FillRect.AnchorMin;
        Assert.Equal(value / 100, Math.Min(filled.X, filled.Y), 0.001f);
    }

    [Fact]
    public void Of_a_group_one_toggle_is_on()
    {
        var group = Root.SceneObject.Add<ToggleGroup>();
        var toggles = new Toggle[3];
        for (var i = 0; i < 3; i++)
        {
            Add<Image>("toggle" + i, i * 100, 0, 50, 50);
            toggles[i] = Root.Find("toggle" + i)!.SceneObject.Add<Toggle>();
            toggles[i].Group = group;
            toggles[i].Mark = Add<Image>("mark", 0, 0, 20, 20, toggles[i].Transform);
        }
        var told = new List<bool>();
        toggles[0].ValueChanged += told.Add;
        toggles[0].Checked = true;
        Do("d100,0");
        Do("u100,0");
        Assert.Equal([false, true, false], toggles.Select(t => t.Checked));
        Assert.Equal([true, false], told);
        Frames(10);
        Assert.Equal((0, 1), (toggles[0].Mark!.Alpha, toggles[1].Mark!.Alpha));
        toggles[0].Group = null;
        toggles[0].Checked = true;
        Assert.True(toggles[1].Checked);
        toggles[0].Group = group;
        Assert.True(toggles[1].Checked);                // joining a group doesn't change a toggle

        toggles[2].SceneObject.Active = false;
        toggles[2].Checked = true;
        var copies = new List<Toggle>();
        Root.SceneObject.Copy().GetAllBelow(copies, activeOnly: false);
        foreach (var toggle in (Toggle[])[toggles[2], copies[2]]) toggle.SceneObject.Active = true;
        Assert.Equal([false, false, true, false, false, true], toggles.Concat(copies).Select(t => t.Checked));
    }

    [Fact]
    public void A_rectangle_fits_its_text()
    {
        var text = Add<Text>("text", 0, 0, 200, 10);
        var fitter = text.SceneObject.Add<ContentSizeFitter>();
        fitter.VerticalFit = SizeFit.Preferred;
        text.Content = "one\ntwo";
        Frame();
        Assert.Equal((200, text.PreferredHeight), (text.RectTransform.Rect.Width, text.RectTransform.Rect.Height));
        Assert.Equal(text.Content.Length, text.Generator.VisibleCount);
        fitter.HorizontalFit = SizeFit.Preferred;
        text.Content = "some words that would wrap";
        Frame();
        Assert.Equal(text.PreferredWidth, text.RectTransform.Rect.Width, 0.01f);
        Assert.Single(text.Generator.Lines.ToArray());
    }
}
