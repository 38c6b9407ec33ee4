using Engine.Drawing;
using Xunit;
using ZorvGame;

namespace Fight.Tests.Cards;

public sealed class ShowcaseTests : LoggedInTest
{
    static HeroPhotoMgr Showcase => HeroPhotoMgr.Instance;
    static NewEntity? Model => Showcase.curPhoto?.m_boneEnt;

    static float Clip(NewEntity model) => model.m_listRenderer[0].Material.Get("_Clip").Vector.X;

    static void Ask(int hero) => Showcase.ShowPhoto(HeroPhotoMgr.GetShowData(hero)!);

    static void UntilWhole(int resId) => PlayUntil(() => Model?.m_entityInfo.m_resID == resId && Clip(Model) == 0);

    [Fact]
    public void A_second_hero_waits_for_the_dissolve_and_a_third_ends_both()
    {
        LogIn();
        Ask(1);
        UntilWhole(100001);
        var first = Model!;
        Ask(2);
        Play(0.1);
        Assert.Equal((first, 2), (Model, Showcase.m_listPohot.Count));
        Assert.InRange(Clip(first), 0.1f, 0.99f);

        Ask(3);
        Assert.Equal((1, 0, 0f), (Showcase.m_listPohot.Count, first.m_hid, Clip(first)));
        UntilWhole(100003);
        Ask(1);
        UntilWhole(100001);
        Assert.Same(first, Model);

        // Without an image, the set's camera draws to the screen, with the UI on top.
        var camera = Camera.All.Single(camera => camera.Transform.Position.Y < -100);
        Assert.Equal((null, CameraMgr.Instance.GetUICamera()), (camera.Target, camera.Overlays.Single()));
        Showcase.ChangePhotoView();
        Play(0.2);
        Showcase.ChangePhotoView();
        Play(0.5);
        Assert.Equal(HeroPhotoMgr.GetShowData(1)!.CamNearPos, camera.Transform.LocalPosition);
    }

    [Fact]
    public void A_background_without_a_camera_is_an_error_and_never_shows()
    {
        LogIn();
        var row = HeroPhotoMgr.GetShowData(1)!;
        row.BG_ResId = 150001;
        Expect("needs a child \"Camera\"");
        Showcase.ShowPhoto(row);
        PlayUntil(() => Model != null && Engine.Scenes.Scene.Find("photo_100001/mo_coin") != null);
        Play(1);
        Assert.Equal(1, Clip(Model!));
    }
}
