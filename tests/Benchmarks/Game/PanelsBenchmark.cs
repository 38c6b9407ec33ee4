/*
 * Measures the time and the allocated bytes of a frame in which the battle's panels follow a
 * moving crowd. Run opens the sample battle, steps until the tip and control panels both show, and
 * pauses the game so that the battle itself adds little change. The local method Crowd then makes
 * one frame: it moves the heads, sends hits and runs the host. It is first timed and then repeated
 * 1000 times to count bytes.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Client.App;
using Engine;
using Engine.Frames;
using Samples;
using ZorvGame;

namespace Benchmarks.Game;

/// <summary>The battle's panels with 60 moving heads and 100 numbers in flight, without drawing.</summary>
static class PanelsBenchmark
{
    /// <summary>A number flies for 48 frames, so two in each frame keep about 100 in the air.</summary>
    const int NumbersEachFrame = 2;

    public static void Run()
    {
        using var stage = new GameStage("battle");
        Host.Start(stage.Options);
        stage.Connect();
        PanelsShow.IsLeftAlone = true;
        Sample.Open("battle");
        while (!(RotateTipModule.Current?.IsShow() == true && BattleControlModule.Current!.IsShow())) GameStage.Step();
        GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false);

        CThingHead[] heads = [.. Enumerable.Range(0, 55).Select(n => new CThingHead(eShowHeadType.Player_AllShow, n))];
        // Formatted beforehand, so the strings don't count as garbage of the measured frames.
        string[] numbers = [.. Enumerable.Range(100, 97).Select(n => $"-{n}")];
        var frame = 0;
        var next = 0;
        FrameTime.Print("60 heads and 100 numbers, against a frame at 60 Hz", FrameTime.Measure(Crowd), 1000.0 / 60);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) Crowd();
        Console.WriteLine($"bytes allocated in each such frame: {(GC.GetAllocatedBytesForCurrentThread() - bytes) / 1000}");
        Host.Stop();
        Statics.Reset();

        void Crowd()
        {
            frame++;
            // Lays the heads in rows of 11, two units apart, and sways them together: head 13 has
            // x 26 plus the sway and z 16.
            for (var i = 0; i < heads.Length; i++)
                heads[i].UpdatePos(new Vector3(22 + i % 11 * 2 + MathF.Sin(frame / 30f), 2, 14 + i / 11 * 2));
            for (var i = 0; i < NumbersEachFrame; i++, next++)
            {
                heads[next % heads.Length].SetHp(next % 100, 100);
                heads[next % heads.Length].SetHud(numbers[next % numbers.Length], eHUDType.ENEMY_ONHIT, 0.1f);
            }
            Clock.Advance(1.0 / 60);
            Host.RunFrame();
        }
    }
}
