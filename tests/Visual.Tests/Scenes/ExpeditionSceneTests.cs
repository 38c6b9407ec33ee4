/*
 * Brings the expedition sample to a quiet moment before the battle and compares it with a picture.
 * Drawing is skipped on the way there, and the battle is paused before the models finish loading.
 */
using Engine.Drawing;
using Samples;
using Xunit;
using ZorvGame;

namespace Visual.Tests.Scenes;

public sealed class ExpeditionSceneTests() : Drawn(800, 450)
{
    /// <summary>One step of the battle logic, in seconds.</summary>
    const double Step = 0.064;

    [Fact]
    public void The_team_stands_before_the_camp_in_the_evening()
    {
        StartSampleServer("expedition");
        Sample.Open("expedition");
        Graphics.SkipsDrawing = true;
        try
        {
            PlayUntil(() => RotateTipModule.Current?.IsShow() == true);
            while (!BattleControlModule.Current!.IsShow()) Frame(Step);
            GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false);
            // Obstacles have no model.
            PlayUntil(() => EntityMgr.Instance.Live.All(static entity => entity.IsInited() || entity.HasFailed));
            // These are ten seconds of game time.
            Frames(50, 0.2);            // the hint and the wave's number go
            CEffectMgr.Instance.Destroy();
        }
        finally
        {
            // The flag is static, so it must be cleared even after a failure, or later tests would
            // draw nothing.
            Graphics.SkipsDrawing = false;
        }
        CheckStill("expedition");
    }
}
