using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.Rays;
using Engine.Scenes;
using Engine.Tweens;
using Engine.UI.Meshes;
using Engine.Videos;
using Xunit;
using ZorvGame;
using static ZorvGame.ECameraViewType;

namespace Fight.Tests.Views;

public sealed class CameraTests : ViewTest
{
    static CameraMgr Rig => CameraMgr.Instance;

    static Vector3 Eye => Rig.m_camTrans.Position;

    [Fact]
    public void From_above_the_hero_stays_in_the_middle_whatever_the_yaw_shakes_and_pauses()
    {
        var hero = StartBattle(1).m_mtBase!.GetEnt(0)!;
        ZorvGame.Client.Inst()!.TopDownCameraConfig.RotationY = 30;
        Rig.ResetCamera();
        Frame();
        var rest = Eye;
        Assert.True(Near(Rig.m_cam.WorldToViewport(hero.GetPos()) with { Z = 0 }, new Vector3(0.5f, 0.5f, 0)));

        Rig.ShakeCamera(2);
        Play(0.21);
        Assert.NotEqual(rest, Eye);
        Rig.ShakeCamera(3);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.PauseGame, true);
        Play(1.1);
        Assert.True(Near(rest, Eye, 0.001f));

        // The mouse aims at the ground, and a point beyond the archer's range of 10 is pulled in.
        var ground = new SceneObject("ground").Add<BoxCollider>();
        ground.Size = new Vector3(999, 0.001f, 999);
        ground.Transform.Position = hero.GetPos();
        foreach (var (ahead, expected) in new[] { (5, 0.5), (12, 0.99) })
        {
            var pixel = Rig.m_cam.WorldToScreen(hero.GetPos() + new Vector3(0, 0, ahead));
            Input.Post(InputEvent.Mouse(InputKind.Move, pixel.X, pixel.Y));
            Frame();
            KeyMgr.Instance.GetDir();
            Assert.Equal(expected, KeyMgr.Instance.m_newDir.Y, 0.005);
        }
    }

    [Fact]
    public void From_behind_it_turns_with_the_hero_and_blends_to_the_shoulder()
    {
        var hero = StartBattle(1).m_mtBase!.GetEnt(0)!;
        var panels = (PlainPanels)BattleOutput.Panels;
        Rig.SetViewType(eFollowHero);
        Play(0.3);
        hero.SetDirection(90);
        Rig.PlayEnterShoot(immediately: false);
        Play(0.2);
        Assert.False(panels.ShowsCrossHair);
        Play(0.15);
        Assert.True(panels.ShowsCrossHair && Near(Rig.GetPos() - hero.GetPos(), new Vector3(-1, 1.65f, -0.68f)));
        Assert.Equal(81, Rig.m_CameraRoot.Euler.Y, 0.01);

        // An exit that has only just begun is undone at once.
        Rig.PlayExitShoot(immediately: false);
        Frames(2);
        Assert.False(panels.ShowsCrossHair);
        Rig.PlayEnterShoot(immediately: false);
        Assert.True(panels.ShowsCrossHair);

        // The end of a shot leads back to where the view begins.
        Rig.PlayExitShoot(immediately: true);
        Frame();
        var rest = Eye;
        Rig.SetViewType(eFollowHero);
        Frame();
        Assert.Equal(rest, Eye);
    }

    [Fact]
    public void The_animator_plays_the_shoot_view_and_lets_go_in_the_view_from_above()
    {
        var hero = StartBattle(1).m_mtBase!.GetEnt(0)!;
        ZorvGame.Client.Inst()!.CameraUseAnimator = true;
        Rig.Init();
        Rig.SetViewType(eFollowHero);
        Play(0.1);
        var running = Eye;
        Rig.PlayEnterShoot(immediately: false);
        Play(0.5);
        Assert.True(Vector3.Distance(Eye, hero.GetPos()) < Vector3.Distance(running, hero.GetPos()) - 0.5f);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.PauseGame, true);
        Play(0.5);
        Assert.True(Near(running, Eye));

        Rig.SetViewType(eTopDown);
        Rig.MoveToPosFromCurrent(new Vector3(1, 0, 2), 0.2f, Ease.Linear);
        Play(0.3);
        Assert.True(Near(Eye, new Vector3(1, 65, -63)));
    }

    [Fact]
    public void A_card_move_takes_the_rig_from_the_hero_until_the_next_view()
    {
        var hero = StartBattle(1).m_mtBase!.GetEnt(0)!;
        Rig.PlayCardAnim(new Vector3(1, 0, 2), 30, new Vector3(1, 0, 2), new Vector3(0, 10, -10), 0.5f);
        Play(0.25);
        Assert.InRange(Rig.m_cam.FieldOfView, 10, 29.9);
        Play(0.3);
        Assert.True(Near(Eye, new Vector3(1, 10, -8)) && Near(Rig.m_camTrans.Forward, Vector3.Normalize(new Vector3(0, -1, 1))));
        Rig.SetViewType(eTopDown);
        Frame();
        Assert.True(Near(Eye - hero.GetPos(), new Vector3(0, 65, -65)));
    }

    static void Move(bool isCard)
    {
        if (isCard) Rig.PlayCardAnim(new Vector3(1, 0, 2), 30, new Vector3(1, 0, 2), new Vector3(0, 10, -10), 0.5f);
        else Rig.PlayPushMapAnim(new Vector3(0, 10, -10), 30, 10, 0.5f, Ease.Linear);
    }

    [Fact]
    public void The_next_view_ends_a_move_wherever_that_is()
    {
        StartBattle(1);
        Action[] views =
        [
            static () => Rig.SetViewType(eTopDown), static () => Rig.SetViewType(eFollowHero), Rig.OnReload,
            static () => Rig.PlayCardAnim(default, 40, default, new Vector3(0, 20, -20), 0), static () => Rig.SetViewType(ePVP),
        ];
        foreach (var isCard in (bool[])[true, false])
            foreach (var view in views)
            {
                Rig.SwitchCamera(isSLG: false);
                Move(isCard);
                Play(0.2);
                view();
                Frame();
                var rest = (Eye, Rig.m_cam.FieldOfView);
                Play(0.5);
                Assert.Equal(rest, (Eye, Rig.m_cam.FieldOfView));
            }

        Rig.SetViewType(eFollowHero);
        Rig.PlayEnterShoot(immediately: false);
        Rig.SetViewType(eTopDown);
        Play(0.5);
        Assert.False(((PlainPanels)BattleOutput.Panels).ShowsCrossHair);
    }

    [Fact]
    public void A_push_goes_on_when_the_camera_follows_the_hero_again()
    {
        StartBattle(1);
        var ends = 0;
        Rig.PlayPushMapAnim(new Vector3(0, 10, -10), 30, 10, 0.5f, Ease.Linear).OnComplete(() => ends++);
        Play(0.2);
        Rig.LockPlayer();
        Play(0.5);
        Assert.Equal((1, 30, new Vector3(0, 10, -10)), (ends, Rig.m_cam.FieldOfView, Rig.m_CameraParentTrans.LocalPosition));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_shake_within_a_move_ends_where_the_move_does(bool isCard)
    {
        StartBattle(1);
        Move(isCard);
        Play(0.2);
        Rig.ShakeCamera(2);
        Play(1.1);
        Assert.True(Near(Rig.m_CameraParentTrans.LocalPosition, new Vector3(0, 10, -10), 0.001f));
    }

    [Fact]
    public void The_later_fade_wins_and_a_film_without_a_clip_goes_straight_to_its_end()
    {
        Engine.Content.Resources.Load<SceneObject>("fight/ui_root")!.Copy().Name = "ui_root";
        new SceneObject("VideoPlayer1").Add<VideoPlayer>();
        Start();
        var mask = Scene.Find("ui_root")!.Transform.Find("VideoMask")!.Get<Image>()!;
        List<string> ends = [];
        MaskMgr.Instance.ShowFadeInEffect(() => ends.Add("in"), 1);
        Play(0.3);
        MaskMgr.Instance.ShowFadeOutEffect(() => ends.Add("out"), 1);
        Assert.Equal(1, mask.Color.A);
        Play(1.1);
        Assert.Equal(("out", 0, true), (Assert.Single(ends), mask.Color.A, mask.SceneObject.Active));

        VideoMgr.Instance.PlayVideo1();
        Play(0.5);
        Assert.Equal(1, mask.Color.A, 0.05);
        Play(1.1);
        Assert.False(mask.SceneObject.Active);
    }

    [Fact]
    public void The_second_film_s_end_starts_the_default_stage_and_leaves_the_screen_clear()
    {
        var root = Engine.Content.Resources.Load<SceneObject>("fight/ui_root")!.Copy();
        root.Name = "ui_root";
        foreach (var name in (string[])["VideoPlayer1", "VideoPlayer2"]) new SceneObject(name).Add<VideoPlayer>();
        Start();
        ZorvGame.Client.Inst()!.m_DefaultStageId = 20;
        var mask = root.Transform.Find("VideoMask")!.SceneObject;
        VideoMgr.Instance.PlayVideo2();
        Assert.True(mask.Active);
        PlayUntil(() => CPlayerMgr.GetMaster() != null && !mask.Active);
        Assert.Equal(20, CMapMgr.Get()!.m_sceneId);
    }

    [Theory]
    [InlineData(0, 90, 0.707f, -0.707f)]
    [InlineData(90, 0, 0.707f, 0.707f)]         // a camera that looks straight down
    public void A_character_moves_as_seen_from_the_camera_and_no_faster_on_a_slant(float pitch, float yaw, float x, float z)
    {
        var figure = new SceneObject("figure").Add<SampleCharacterController>();
        figure.OrientationMethod = SampleCharacterController.Orientation.TowardsMovement;
        figure.Motor.MaxSpeed = 1;
        figure.SetInputs(new PlayerCharacterInputs(1, 1, Engine.Maths.FromEuler(new Vector3(pitch, yaw, 0))));
        Play(1);
        Assert.True(Near(figure.Transform.Position, new Vector3(x, 0, z), 0.02f) && Near(figure.Transform.Forward, new Vector3(x, 0, z)));
    }
}
