using Client.Common;
using Client.UI.Framework;
using Engine;
using Engine.Devices;
using Engine.Scenes;
using Engine.UI.Layout;
using Samples;
using Testing;
using Xunit;

namespace Client.Desktop.Tests;

public sealed class PreparationTests : Headless
{
    /// <summary>As on a tiling desktop, the window has another shape than the one for which the game was laid out.</summary>
    protected override HostOptions Options => base.Options with { Window = new NoWindow(1024, 768), Layout = (1334, 750) };

    static void Show()
    {
        var server = new StartingServer(Task.FromResult<ServerAddresses?>(new(null, null, null)), () => 1);
        Preparation.Show(server, new Options([]));
    }

    [Fact]
    public void The_first_picture_fills_the_window_and_is_as_large_as_in_the_game()
    {
        Show();
        Assert.Equal((1334, 1000), (Screen.Width, Screen.Height));
        ZVUIManager.Init(null);
        Assert.Equal(ZVUIManager.root!.Rect.Size, ((RectTransform)Scene.Find("preparation(Clone)")!.Transform).Rect.Size);
    }

    [Fact]
    public void The_game_goes_on_with_the_first_picture()
    {
        Allow("[Net error]");           // there is no server
        Show();
        var ferry = Util.GetTrans(Scene.Find("preparation(Clone)")!.Transform, "ferry");
        Scene.Open("start");
        PlayUntil(() => Scene.Find("preparation(Clone)") == null);
        Assert.Equal("Loading_uiwindow", ferry!.Parent!.Parent!.Parent!.Name);
    }

    /// <summary>Many demonstrations start the client, whose developers' menu is then its only window, for a single frame.</summary>
    [Fact]
    public void A_demonstration_replaces_the_first_picture_at_once()
    {
        Show();
        Sample.Open("core");
        Frames(2);
        Assert.Null(Scene.Find("preparation(Clone)"));
    }
}
