/*
 * Opens the start menu, three editors and the builder's sample window, and checks a picture of
 * each. Parts that move or differ between machines are hidden first, and at least one frame
 * follows so that the picture is drawn without them. For the editors one name chooses the server's
 * data, the sample and the kept picture.
 */
using Client.UI.Facade;
using Client.UI.Framework;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class ToolSceneTests() : Drawn(1334, 750)
{
    [Fact]
    public void The_start_menu_shows_all_its_controls()
    {
        StartSampleServer("menu");
        Sample.Open("menu");
        Frames(30);

        // These differ from machine to machine.
        var window = ZVUIManager.GetViewTrans("AMeau");
        foreach (var name in (string[])["build_time", "profile_lb", "did_lb", "local_host_desc", "rate_input"])
            ZVUINew.SetActiveSelf(false, ZVUINew.FindTrans(window, name, true));
        Frame();
        Check("start-menu");
    }

    [Theory]
    [InlineData("city-editor")]
    [InlineData("zone-editor")]
    [InlineData("path-editor")]
    public void An_editor_opens_on_the_games_own_data(string scene)
    {
        StartSampleServer(scene);
        Sample.Open(scene);
        // The root may still be null in the first frames, and its "ui" child is the sign that the
        // editor's interface exists.
        PlayUntil(static () => ZVUIManager.root?.Find("ui") != null);
        Frames(3);
        Check(scene);
    }

    [Fact]
    public void The_builder_previews_its_sample_window()
    {
        StartSampleServer("xml");
        Sample.Open("xml");
        PlayUntil(static () => ZVUIManager.GetViewTrans("Workshop") != null);
        foreach (var moving in (string[])["sparks_eff", "news_marquee"])
            ZVUINew.FindTrans(ZVUIManager.GetViewTrans("Workshop"), moving, true)!.SceneObject.Active = false;
        Frames(10);
        Check("xml-window");
    }
}
