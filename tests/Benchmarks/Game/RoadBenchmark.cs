using System.Collections;
using System.Diagnostics;
using Benchmarks.Measuring;
using Client.Presentation.Quality;
using Client.Script;
using Engine;
using Engine.Content;
using Engine.Objects;
using Engine.Scenes;
using Samples;
using static System.FormattableString;

namespace Benchmarks.Game;

/// <summary>The whole sample game, played through its real start with pointer and keys.</summary>
static class RoadBenchmark
{
    const int Frames = 300, Rounds = 10;

    /// <summary>
    /// For each place: its frames while the player stands still, and the longest frame of the way there and back, without the rasteriser.
    /// The clock is moved by hand, so all loads in the background end in one frame of that way. RunEntering tells what a player feels.
    /// </summary>
    public static void RunPlaces() => Headless(static gpu =>
    {
        foreach (var place in (Place[])[Place.Town, Place.Heroes, Place.Mail, Place.Settings, Place.Story, Place.MiniGame, Place.Battle,
            Place.World, Place.Cards, Place.Expedition])
        {
            var longest = Longest(Road.Go(place));
            if (place == Place.Expedition) GameStage.Walk(BattleSteps.RunByItself());
            else GameStage.Walk(Steps.Pause(3));

            var times = new double[Frames];
            var bytes = new long[Frames];
            gpu.Draws = 0;
            for (var i = 0; i < Frames; i++)
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                times[i] = GameStage.TimedStep();
                bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            }
            var draws = gpu.Draws / Frames;
            var memory = Environment.WorkingSet >> 20;
            Array.Sort(times);
            longest = Math.Max(longest, Longest(Road.Home()));
            Console.WriteLine(
                Invariant($"{place}: frame {times[Frames / 2]:0.00} ms, worst {times[^1]:0.0}; on the way, with all loads in one frame, ")
                + Invariant($"{longest:0}; {draws} draws; ")
                + $"{bytes.Count(count => count > 0)} of {Frames} frames allocate, {bytes.Sum()} bytes; {memory} MB");
        }
    });

    /// <summary>
    /// The longest frame of the way to each place and back, with the parts of it in which code was compiled and garbage collected.
    /// It runs in real time, because a headless clock lets all loads in the background end in one frame.
    /// Build with -p:CompilesAhead=true to measure what players get from run.sh.
    /// </summary>
    public static void RunEntering()
    {
        using var stage = new GameStage();
        Host.Start(stage.Options with { ManualClock = false, Gpu = new CountingGpu() });
        stage.Connect();
        GameStage.Walk(Road.Start());
        Place[] places = [Place.Heroes, Place.Mail, Place.World, Place.Cards, Place.Expedition, Place.Story, Place.MiniGame, Place.Battle];
        var first = Array.ConvertAll(places, Enter);
        foreach (var (place, before) in places.Zip(first)) Console.WriteLine($"{place}: first time {before}, later {Enter(place)}");
        Host.Stop();

        static SlowFrame Enter(Place place)
        {
            var longest = default(SlowFrame);
            foreach (var steps in (IEnumerator[])[Road.Go(place), Steps.Pause(0.5), Road.Home()])
                GameStage.Walk(steps, () => longest = SlowFrame.Longer(longest, SlowFrame.Measure()));
            return longest;
        }
    }

    /// <summary>What is left in the town after each round through the world map and a battle.</summary>
    public static void RunRounds() => Headless(static gpu =>
    {
        for (var round = 1; round <= Rounds; round++)
        {
            foreach (var steps in (IEnumerator[])[Road.Go(Place.Expedition), BattleSteps.RunByItself(), BattleSteps.UntilResult(),
                Road.Home(), Steps.Pause(3)]) GameStage.Walk(steps);
            if (round is not (1 or 3 or 6 or Rounds)) continue;
            List<Transform> objects = [];
            Scene.GetAll(objects);
            var managed = GC.GetTotalMemory(forceFullCollection: true);
            GameStage.Step();
            LuaManager.GameLua!.Run("collectgarbage() collectgarbage()", "benchmark");
            Console.WriteLine(
                $"after round {round}: {objects.Count} objects, {gpu.Textures} textures, {gpu.Geometries} meshes, "
                    + $"{AssetBundle.AllOpen.Length} bundles, "
                + $"Lua {LuaManager.GetLuaMem()} kB, managed {managed >> 10} kB");
        }
    });

    /// <summary>Frames a second by the wall clock, in a window, at the low device level.</summary>
    public static void RunFrameRates()
    {
        using var stage = new GameStage();
        Stage.InWindow(stage.Options, () =>
        {
            stage.Connect();
            GameStage.Walk(Road.Start(), Stride);
            LookEffects.SetLevel(0);
            Host.Window.FrameRate = 0;
            foreach (var place in (Place[])[Place.Town, Place.Battle])
            {
                GameStage.Walk(Road.Go(place), Stride);
                var watch = Stopwatch.StartNew();
                for (var i = 0; i < Frames / 3; i++) GameStage.Step();
                Console.WriteLine(Invariant(
                    $"{place} at the level {DeviceManager.GetDeviceLevel()}: {Frames / 3 / watch.Elapsed.TotalSeconds:0} frames a second"));
            }
        });

        // Few and long frames, because a software renderer is slow.
        static void Stride()
        {
            Client.App.ManualPace.Advance(0.1);
            Host.RunFrame();
        }
    }

    /// <summary>The wait from the press on "Play" in the story to its film's first picture, by the wall clock.</summary>
    public static void RunFilm() => Headless(static _ =>
    {
        var best = double.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            GameStage.Walk(Road.Go(Place.Story), Live);
            GameStage.Walk(Steps.Pause(3), Live);
            GameStage.Walk(Steps.Press("Story", "stage/btn_play"), Live);
            var pressed = Stopwatch.GetTimestamp();
            GameStage.Walk(Steps.Until(static () => StorySteps.ShowsFilm, "the film plays"), Live);
            best = Math.Min(best, Stopwatch.GetElapsedTime(pressed).TotalSeconds);
            GameStage.Walk(Road.Home(), Live);
        }
        Console.WriteLine(Invariant($"from a press on \"Play\" to the film's first picture: {best:0.00} s"));

        static void Live()
        {
            Host.RunFrame();
            Task.Delay(10).Wait();
        }
    }, isLive: true);

    static void Headless(Action<CountingGpu> run, bool isLive = false)
    {
        using var stage = new GameStage();
        var gpu = new CountingGpu();
        Host.Start(stage.Options with { Gpu = gpu, ManualClock = !isLive });
        stage.Connect();
        GameStage.Walk(Road.Start(), isLive ? Host.RunFrame : null);
        run(gpu);
        Host.Stop();
    }

    /// <summary>The longest frame of these steps, in milliseconds.</summary>
    static double Longest(IEnumerator steps)
    {
        var longest = 0.0;
        GameStage.Walk(steps, () => longest = Math.Max(longest, GameStage.TimedStep()));
        return longest;
    }
}
