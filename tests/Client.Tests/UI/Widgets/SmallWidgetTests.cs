/*
 * Builds small stacks of pictures by hand and checks what reaches which object: mouse input posted
 * to the engine in one test, the graphics collected by a clip proxy in the other. Results are
 * joined into one string, so a missing, doubled or misplaced entry fails the comparison.
 */
using Client.UI.Widgets;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Xunit;

namespace Client.Tests.UI.Widgets;

/// <summary>Widgets that none of the sample game's screens uses.</summary>
public sealed class SmallWidgetTests : UITest
{
    static SceneObject Picture(string name, Transform parent) => Box(name, parent).SceneObject.Add<Image>().SceneObject;

    [Theory]
    [InlineData(0.2, "release click")]
    [InlineData(1, "long release click")]
    public void A_missing_icon_reports_a_long_press_and_lets_the_button_below_work(double seconds, string expected)
    {
        var window = Window("Bag").Transform;
        var heard = new List<string>();
        // All three pictures lie in the middle of the window, the icon on top. The click must
        // reach "slot", although "bg_empty_btn" lies above it.
        Picture("slot", window).Add<Button>().Clicked += () => heard.Add("click");
        Picture("bg_empty_btn", window).Add<Button>().Clicked += () => heard.Add("backdrop");
        var icon = Picture("icon", window).Add<ZVUIIconDebugEvent>();
        icon.callback = _ => heard.Add("long");
        icon.cancelCallback = _ => heard.Add("release");
        Frame();

        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, Screen.Width / 2f, Screen.Height / 2f));
        // At 60 frames a second, 0.2 becomes 12 frames, too short for a long press, and 1 becomes
        // 60, which is enough.
        Frames((int)(seconds * 60));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, Screen.Width / 2f, Screen.Height / 2f));
        Frames(60);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Theory]
    [InlineData(false, "nested under")]
    [InlineData(true, "inner masked nested plain under")]
    public void A_clip_proxy_collects_the_graphics_under_nested_canvases_once(bool force, string expected)
    {
        var viewport = Box("viewport", Window("Bag").Transform).SceneObject.Add<RectMask>().Transform;
        var proxy = Box("proxy", viewport).SceneObject.Add<ClipProxy>();
        Picture("plain", viewport);
        var nested = Picture("nested", viewport).Add<Canvas>().Transform;
        Picture("under", nested);
        // Without force, "plain" is left out because no canvas parts it from the viewport's mask,
        // and "masked" because this inner mask is nearer to it.
        var inner = Box("inner", nested).SceneObject.Add<RectMask>().Transform;
        if (force) inner.SceneObject.Add<Image>();
        Picture("masked", inner);

        proxy.AddMaskGraphic(viewport, force, ignoreSelf: true);
        // The second call meets graphics that are already collected and must not add them again.
        proxy.AddMaskGraphic(viewport, force: false, ignoreSelf: true);
        Assert.Equal(expected, string.Join(' ', proxy.maskableList.Select(graphic => graphic.Name).Order()));
    }
}
