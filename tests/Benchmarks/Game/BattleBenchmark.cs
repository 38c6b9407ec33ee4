using System.Diagnostics;
using System.Globalization;
using Engine;
using Samples;
using ZorvGame;

namespace Benchmarks.Game;

/// <summary>Measures steps of the battle logic as a share of the 64 ms that each of them stands for.</summary>
static class BattleBenchmark
{
    const int Steps = 1000, Rounds = 30;
    const int PracticeGround = 20, Dummy = 2901, Cart = 2902;

    /// <summary>
    /// A hundred creatures cross the practice ground from all sides, so slowly that they are still walking at the last step.
    /// </summary>
    public static void RunWalking()
    {
        Measure("100 creatures walking among four barriers", StartWalking);
        Console.WriteLine(
            $"  {CMonsterMgr.All().Count(static monster => monster.m_beginMove)} of them were still walking at the last step");
    }

    /// <summary>Starts a battle on the sample game's tables again and again, and prints the best round's time and allocations.</summary>
    public static void Measure(string what, Action startBattle, Action? beforeStep = null)
    {
        Host.Start(new HostOptions());
        CsvMgr.DestroyInstance();
        PlainBattle.LoadSampleTables();
        PlainBattle.Create().Views.StaticData = PlainBattle.Grid("practice");
        var milliseconds = double.MaxValue;
        var bytes = long.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            startBattle();
            PlainBattle.Logic.FixedUpdate();
            long allocated = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            for (var step = 0; step < Steps; step++)
            {
                beforeStep?.Invoke();
                PlainBattle.Logic.FixedUpdate();
            }
            milliseconds = Math.Min(milliseconds, Stopwatch.GetElapsedTime(start).TotalMilliseconds / Steps);
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - allocated);
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{what}: {milliseconds / EGameFSP.clientFrameMsTime:0.000 %} of a frame ({milliseconds:0.0000} ms a step), "
                + $"{bytes} bytes allocated in {Steps} steps"));
        Host.Stop();
    }

    static void StartWalking()
    {
        StartMessages.For(PlainBattle.Request(PracticeGround, 1)).OnRecv();
        var map = CMapMgr.Get()!;
        foreach (var dummy in CMonsterMgr.GetMonsters(Dummy)) map.Leave(dummy);
        map.CreateMonster(Cart, new Vector2d(80, 70), 30, length: 7, width: 2.5f);
        map.CreateMonster(Cart, new Vector2d(58, 80), 100, length: 7, width: 2.5f);
        for (var i = 0; i < 100; i++)
        {
            var outward = Vector2d.FromHeading(i * 360 / 100);
            map.CreateMonster(Dummy, new Vector2d(64, 64) + outward * 44, 0)!.MoveTo(new Vector2d(64, 64) - outward * 44,
                FixedMath.Create(1.3f));
        }
    }
}
