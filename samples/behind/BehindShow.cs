using System.Collections;
using System.Numerics;
using Engine.Devices;
using Engine.Inputs;
using Engine.Routines;
using Engine.UI.Layout;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays the first stage from behind the leader's shoulder, the view that a row of the scene table can ask for. A headless run checks that
/// the camera comes back after an attack and a pause, and that a head bar stays small beside its raider.
/// </summary>
sealed class BehindShow : PlaceShow
{
    const int Stage = 1, Arrow = 101;
    const float LargestBar = 0.08f, Moved = 0.5f, Still = 0.05f;

    // The table's fog lies beyond the distance of the view from above.
    const float FogStart = 25, FogEnd = 110;

    static UIPanelBattleControl? Controls => BattleControlModule.Current?.m_ui;

    /// <summary>Where the camera is, as seen from the leader.</summary>
    static Vector3 Eye => CPlayerMgr.GetMaster()?.m_mtBase?.GetEnt(0) is { } leader
        ? Vector3.Transform(CameraMgr.Instance.m_camTrans.Position - leader.GetPos(), Quaternion.Inverse(leader.GetRotateQua()))
        : default;

    protected override IEnumerator Play()
    {
        var scene = BattleTables.Scene(BattleTables.Map(Stage)!.m_CId)!;
        scene.m_ViewType = (int)ECameraViewType.eFollowHero;
        scene.m_fogDistanceStart = FogStart;
        scene.m_fogDistanceEnd = FogEnd;
        BattleTables.Skill(Arrow)!.isEneterShoot = true;          // he aims while he shoots, and walks slowly
        Lua($"require('battle').start({{ stage = {Stage} }}, function() end)");
        if (!IsHeadless) yield break;

        yield return Until(() => Controls?.IsShow() == true, "the team walked in");
        yield return Wait.Seconds(1);
        var rest = Eye;
        Input.Post(InputEvent.Keys(InputKind.KeyDown, Key.Space));
        yield return Until(() => Vector3.Distance(Eye, rest) > Moved, "an attack brought the camera to the shoulder");
        yield return Until(() => BarWidth() > 0, "a raider's bar shows");
        Check(BarWidth() < LargestBar * Screen.Width, "a raider's bar takes a small part of the screen");

        Input.Post(InputEvent.Keys(InputKind.KeyUp, Key.Space));
        yield return Until(() => Vector3.Distance(Eye, rest) < Still, "the camera came back after the attack");
        GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false);
        yield return Wait.RealSeconds(1);
        GameServerManager.Instance.PauseOrResume(isPause: false, isForce: false);
        yield return Wait.Seconds(1);
        Check(Vector3.Distance(Eye, rest) < Still, "a pause leaves the camera where it was");
        Sample.End();
    }

    /// <summary>The width in pixels of the widest head bar that shows.</summary>
    static float BarWidth()
    {
        var camera = CameraMgr.Instance.m_cam;
        var widest = 0f;
        foreach (var monster in CMonsterMgr.All())
        {
            var head = (monster.m_mtBase as CViewCreature)?.m_head?.GetHeadObjTran();
            if (head?.Find("HP") is not RectTransform { SceneObject.Active: true } bar) continue;
            var left = bar.ToWorld(new Vector3(bar.Rect.Min, 0));
            var right = bar.ToWorld(new Vector3(bar.Rect.Max with { Y = bar.Rect.Min.Y }, 0));
            if (camera.WorldToScreen(left).Z > 0)
                widest = Math.Max(widest,
                    Vector2.Distance(camera.WorldToScreen(left).AsVector2(), camera.WorldToScreen(right).AsVector2()));
        }
        return widest;
    }
}
