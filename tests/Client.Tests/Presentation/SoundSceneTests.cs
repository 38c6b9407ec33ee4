using Client.Presentation.Videos;
using Client.Resources.Pools;
using Client.UI.Kit;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.Videos;
using Packer.Films;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class SoundSceneTests : Headless
{
    [Fact]
    public void A_film_that_no_manifest_lists_is_prepared_and_ends_once_however_often_Init_ran()
    {
        var screen = RectTransform.Create("screen").SceneObject;
        var help = screen.Add<VideoPlayerHelp>();
        Expect("初始化失败。 screen");
        Expect("Play() : 缺少必要的组件。 screen");
        help.Init("none.mp4", null, null, null);
        help.Play();

        screen.Add<KitTexture>();
        screen.Add<VideoPlayer>();
        var ends = 0;
        for (var i = 0; i < 2; i++) help.Init("none.mp4", help.Play, () => ends++, null);
        Frames(5);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void The_sound_scene_hears_what_it_should_and_a_guide_loops_its_film()
    {
        Assert.Contains("Checked: the film has ended once", PlaySample("sound"));
        if (FilmMaker.Encoder == "") return;
        Assert.InRange(new FileInfo(ResMgr.GetVideoLoadPath("demo/ferry.mp4")).Length, 1, 300_000);

        var screen = RectTransform.Create("guide").SceneObject;
        var image = screen.Add<RawImage>();
        var player = screen.Add<VideoPlayer>();
        var guide = screen.Add<VideoGuidePlayer>();
        guide.SetVideo("demo/ferry.mp4");
        guide.Play();
        Frames(2, 4.1);
        Assert.Equal((true, 640), (player.IsPlaying, image.Texture?.Width));
        screen.Active = false;
        screen.Active = true;
        Frame();
        Assert.False(player.IsPlaying);
    }
}
