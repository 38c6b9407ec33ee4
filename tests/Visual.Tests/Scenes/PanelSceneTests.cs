using Client.Common;
using Engine;
using Engine.Animating;
using Engine.Devices;
using Engine.Drawing;
using Engine.Scenes;
using Engine.UI.Meshes;
using Samples;
using Xunit;
using ZorvGame;

namespace Visual.Tests.Scenes;

/// <summary>The battle's panels with the boss, on screens of three shapes.</summary>
public abstract class PanelSceneTests(int width, int height) : Drawn(width, height)
{
    const int BossWave = 4;

    /// <summary>One step of the battle logic, in seconds.</summary>
    const double Step = 0.064;

    [Fact]
    public void Nothing_overlaps_or_is_cut()
    {
        StartSampleServer("battle");
        Sample.Open("battle");

        // Drawing is slow, so the cameras rest until the picture is due.
        PlayUntil(() => CameraMgr.Instance?.m_cam != null);
        Camera[] cameras = [.. Camera.All];
        foreach (var camera in cameras) camera.Enabled = false;
        PlayUntil(() => RotateTipModule.Current?.IsShow() == true);
        while (!BattleControlModule.Current!.IsShow()) Frame(Step);
        GameShotMgr.Instance.PlayShot(BossWave);
        while (CMonsterMgr.GetBoss() == null) Frame(Step);
        var boss = CMonsterMgr.GetBoss()!;
        boss.SetPos(CPlayerMgr.GetMaster()!.m_curPos + new Vector2d(7f, 9f));
        boss.HealthIncrement(-4000, null);
        GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false);
        BattleControlModule.Current.CheckShouldShowSkillGuideHandler = static _ => false;          // the lesson would cover the panels
        BattleControlModule.Current.RefreshPlayerEnergy(2, 1, 1);
        BattleControlModule.Current.RefreshPlayerHP(4, 0, 1);
        RotateTipModule.Current!.ShowBossHP();
        RotateTipModule.Current.ShowUIWarning((int)boss.GetId(), true);
        PlayUntil(() => boss.m_mtBase!.GetEnt(0)?.IsInited() == true);
        boss.m_mtBase!.GetEnt(0)!.SetPos(boss.m_mtBase.GetPos());          // a paused view doesn't follow its creature
        // It goes by itself, about now.
        Client.Script.LuaManager.GameLua!.Run("ZVUINew.SetActiveSelf(false, ZVUIManager.GetViewTrans('BattleHint'))", "test");
        Frames(60, 0.1);

        // Effects, the field's swaying grass and the phases of animations depend on how long the download took.
        Scene.Find("scene_landing")!.Active = false;
        CameraMgr.Instance.m_cam.Background = new Color(0.5f, 0.69f, 0.41f);
        CEffectMgr.Instance.Destroy();
        foreach (var animator in Util.FindActive<Animator>())
        {
            animator.Restart();
            animator.Speed = 0;
        }
        foreach (var camera in cameras) camera.Enabled = true;
        Frames(2);
        Check($"panels-{Screen.Width}x{Screen.Height}");
    }
}

public sealed class DesignedPanelSceneTests() : PanelSceneTests(1334, 750)
{
    [Fact]
    public void The_kit_shows_its_parts_and_a_guide_cuts_its_hole()
    {
        StartSampleServer("battle-kit");
        Sample.Open("battle-kit");
        PlayUntil(() => Scene.Find("ui_root/panel_root/kit_numbers/stack/numbers")?.Transform.ChildCount > 0);
        Scene.Find("ui_root/panel_root/kit_numbers/sheet/coin")!.Active = false;          // its frame depends on the time of the download
        Frames(32, 0.05);               // the strip behind a boss's health follows it 30 frames later
        PlayUntil(() => Scene.Find("ui_root/panel_root/panel_tips/panel/dynamic/BossHPRoot2/BossHP1/Icon")!.Get<Image>()!.Sprite != null);
        Check("battle-kit");

        Scene.Find("ui_root/panel_root/kit_numbers/guides")!.Get<UIEventListener>()!.OnGuideClick();
        Frames(10);
        Check("battle-guide");
    }
}

public sealed class NarrowPanelSceneTests() : PanelSceneTests(1024, 768);
public sealed class WidePanelSceneTests() : PanelSceneTests(2400, 1080);
