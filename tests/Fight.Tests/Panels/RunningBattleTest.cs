using System.Numerics;
using Client.UI.Framework;
using Engine.Inputs;
using Engine.Objects;
using Samples;
using Testing;
using ZorvGame;

namespace Fight.Tests.Panels;

/// <summary>
/// The sample battle with its real scripts and panels, at the moment when the controls appear. No wave comes, so the team stands alone.
/// </summary>
public abstract class RunningBattleTest : Headless
{
    readonly Func<int, bool>? _teaches;         // the script's own answer

    protected RunningBattleTest()
    {
        StartSampleServer("battle");
        PanelsShow.IsLeftAlone = true;
        Sample.Open("battle");
        PlayUntil(() => RotateTipModule.Current?.IsShow() == true && GameServerManager.Instance.m_isRunning);
        GameShotMgr.Instance.Stop();
        PlayUntil(Controls.IsShow);
        _teaches = Module.CheckShouldShowSkillGuideHandler;
        Teach(false);
    }

    /// <summary>The lesson about the great skill interrupts the battle, so most tests do without.</summary>
    private protected void Teach(bool teaches) =>
        Module.CheckShouldShowSkillGuideHandler = teaches ? _teaches : static _ => false;

    private protected static BattleControlModule Module => BattleControlModule.Current!;
    private protected static UIPanelBattleControl Controls => Module.m_ui!;
    private protected static RotateTipModule Tips => RotateTipModule.Current!;
    private protected static CMasterPlayer Hero => CPlayerMgr.GetMaster()!;

    private protected static T Part<T>(UIBase? panel, string path) where T : class => panel!.Require<T>("panel/dynamic/" + path);

    private protected static bool IsActive(UIBase? panel, string path) => Part<Transform>(panel, path).SceneObject.Active;

    protected static void Seconds(double seconds) => Frames((int)Math.Round(seconds * 60));

    protected static void Mouse(InputKind kind, Vector2 at)
    {
        Input.Post(InputEvent.Mouse(kind, at.X, at.Y));
        Frame();
    }

    protected static Vector2 ScreenPoint(Transform control) => ZVUIManager.uiCamera!.WorldToScreen(control.Position).AsVector2();

    protected static void Click(Transform control)
    {
        Mouse(InputKind.ButtonDown, ScreenPoint(control));
        Mouse(InputKind.ButtonUp, ScreenPoint(control));
    }

    /// <summary>The hero's logic units a second, once the input has arrived.</summary>
    protected static Vector2 Velocity()
    {
        const int steps = 3;
        Seconds(0.3);
        Module.GetMasterInfo(out var start, out _);
        for (var end = Hero.CurrentFrame + steps; Hero.CurrentFrame < end;) Frame();
        Module.GetMasterInfo(out var now, out _);
        return (now - start) / (steps * 0.064f);
    }
}
