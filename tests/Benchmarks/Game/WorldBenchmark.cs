/*
 * Holds three separate measurements of the world map's work. RunFlight opens the map, hands the
 * fog to the Lua script in Flight and times each frame of the camera's way. RunTracing compares
 * the border tracer with a simple flood fill over the same owners. RunReparenting compares frames
 * in which sprites change their parent with frames in which none does. The random numbers in all
 * three have fixed seeds, so every run gets the same input.
 */
using System.Globalization;
using System.Numerics;
using Benchmarks.Measuring;
using Client.Script;
using Client.UI.Framework;
using Client.WorldMap.Borders;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Lua;
using Engine.Objects;
using Engine.Scenes;
using Samples;

namespace Benchmarks.Game;

/// <summary>The world map, without the GPU's time.</summary>
static class WorldBenchmark
{
    /// <summary>
    /// Must stay a multiple of 40. The script compares the share with 0.45 and 0.475 exactly, which
    /// frames 540 and 570 of 1200 hit; with 1250 frames neither the new borders nor the fog's
    /// change would ever come.
    /// </summary>
    const int Frames = 1200;
    const double FrameMs = 1000.0 / 60;

    /// <summary>
    /// Gives the map 200 marches, 30 of them on the flight's way, and 2,000 buildings that don't touch. It returns the function that sets
    /// up one frame: the camera flies from corner to corner, and twice from the near zone to the far one and back.
    /// </summary>
    const string Flight = """
        local camera, ground, marches = require "world.camera", require "world.ground", require "world.marches"
        local function alliances(shift)
            local list = {}
            for id = 1, 200 do
                list[id] = { id = id, color = ("#%06x"):format(id * 83003 % 0xffffff), buildings = {}, constructing = {} }
                for i = 1, 10 do
                    local place = id * 10 + i - 11
                    list[id].buildings[i] = { place % 66 * 5 + 3 + shift, place // 66 * 5 + 3, 3 }
                end
            end
            return { alliances = list }
        end
        math.randomseed(1)
        local list = {}
        for id = 1, 200 do
            local x, y = math.random(60, 960), math.random(60, 420)
            if id <= 30 then x, y = math.random(495, 515), math.random(228, 246) end
            local reach = id <= 30 and 8 or 50
            local points = { { x, y }, { x + math.random(-reach, reach), y + reach }, { x - reach, y + math.random(-reach, reach) } }
            list[id] = { id = id + 1, side = id % 2 == 0 and "ally" or "enemy", repeats = true, start = 0, finish = math.random(30, 90) * 1000, points = points }
        end
        marches.take_table({ marches = list })
        ground.show_borders(alliances(0))
        local replacement = alliances(1)

        return function(share)
            local height = 5 * 14 ^ math.max(0, 0.45 - 0.55 * math.cos(4 * math.pi * share))
            camera.look_at(102 * share, 48 * share, height)
            if share == 0.45 then ground.show_borders(replacement) end
            if share == 0.475 then SceneFog:SetProvinceVisible(1, { 2 }, true) end
        end
        """;

    /// <summary>The main thread's time for the frames of a flight with the game's own scripts.</summary>
    public static void RunFlight()
    {
        using var stage = new GameStage("world");
        Host.Start(stage.Options);
        stage.Connect();
        Sample.Open("world");
        while (ZVUIManager.GetViewTrans("World") == null && !Host.QuitRequested) GameStage.Step();
        if (Host.QuitRequested) throw new InvalidOperationException("The map didn't open");
        Scene.Find("show")!.Get<WorldShow>()!.StopRoutines();

        var map = Scene.Find("world_scene/world")!.Transform;
        // The script reads this global when the flight reaches the fog's change, so it has to be
        // set before the frames run.
        LuaManager.GameLua!.Globals.Set("SceneFog", map.Require<Client.WorldMap.Fog.WorldMapFog>("fog"));
        // The script's body runs once here and sets up marches and borders; its only result is the
        // function called for each frame.
        var fly = (LuaFunction)LuaManager.GameLua.Run(Flight, "flight")[0]!;
        // These untimed frames take up the work that the setup has caused, and the collection
        // after them keeps the garbage of loading out of the measured frames.
        for (var i = 0; i < 120; i++) GameStage.Step();
        GC.Collect();

        var times = new double[Frames];
        var mostRenderers = 0;
        for (var i = 0; i < Frames; i++)
        {
            // The share goes from 0 to just below 1. The camera's height is 5 at share 0 and 0.5,
            // and 70 at 0.25 and 0.75.
            times[i] = GameStage.TimedStep(() => fly.Call((double)i / Frames));
            mostRenderers = Math.Max(mostRenderers, DrawList.All.Items.Length);
        }
        // Kept in a variable because the report also looks up the frame that has exactly this
        // time.
        var longest = times.Max();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"a flight over the world, against a frame at 60 Hz: mean {times.Average() / FrameMs:0.00}, longest {longest / FrameMs:0.00} "
                + $"(frame {Array.IndexOf(times, longest)}), {times.Count(time => time > FrameMs)} too long, "
                + $"up to {mostRenderers} renderers"));
        Host.Stop();
    }

    public static void RunTracing()
    {
        const int Width = BorderTracer.BidSizeX, Height = BorderTracer.BidSizeY;
        var dice = new Random(1);
        var centres = Enumerable.Range(0, 200).Select(_ => new Vector2(dice.Next(Width), dice.Next(Height))).ToList();
        var tracer = new BorderTracer();
        var owners = new long[Width * Height];
        // Gives each block to its nearest centre, row by row. Owners count from 1, so no block has
        // owner 0. If two centres fall on the same block, IndexOf finds the first and the second
        // owns nothing.
        for (var i = 0; i < owners.Length; i++)
        {
            owners[i] = 1 + centres.IndexOf(centres.MinBy(centre => Vector2.DistanceSquared(centre, new Vector2(i % Width, i / Width))));
            tracer.Set(i % Width, i / Width, new BlockValue(owners[i], 1, DisplayType.Occupied));
            tracer.SetColor(owners[i], "#ffffff");
        }

        // Both arrays are made once and reused, so the flood fill allocates neither of them while
        // it is timed. Clearing the flags is part of each run.
        var seen = new bool[owners.Length];
        var stack = new int[owners.Length];
        Ratio.Print("tracing 54,400 blocks of 200 alliances, against a flood fill", () => tracer.Trace(true, 0, 0, 0), () =>
        {
            Array.Clear(seen);
            // Tries each block as a seed. A block that an earlier fill has reached leaves the
            // stack empty, so its inner loop ends at once.
            for (int seed = 0, count = 0; seed < owners.Length; seed++)
            {
                for (Visit(seed); count > 0;)
                {
                    var at = stack[--count];
                    // The checks on the column keep the fill from running over a row's end into
                    // the next row, since neighbours in the array needn't be neighbours on the
                    // map. The two checks on the index below guard the first and the last row.
                    if (at % Width > 0) Visit(at - 1);
                    if (at % Width < Width - 1) Visit(at + 1);
                    if (at >= Width) Visit(at - Width);
                    if (at < owners.Length - Width) Visit(at + Width);
                }

                void Visit(int at)
                {
                    // A block is marked when it is pushed, not when it is popped. It therefore
                    // enters the stack at most once in a run, and a stack as long as the map can't
                    // overflow.
                    if (!seen[at] && owners[at] == owners[seed])
                    {
                        seen[at] = true;
                        stack[count++] = at;
                    }
                }
            }
        });
    }

    public static void RunReparenting() =>
        FrameTime.Print("5,000 sprites of which 200 change their parent in each frame, against none", Sprites(200), Sprites(0));

    /// <summary>
    /// Stage.Headless gets a function that builds the scene once and returns the action for a
    /// frame, so creating the 5000 sprites isn't part of that action.
    /// </summary>
    static double Sprites(int moved) => Stage.Headless(() =>
    {
        new SceneObject("camera").Add<Camera>().Transform.Position = new Vector3(0, 0, -10);
        Transform[] parents = [new SceneObject("a").Transform, new SceneObject("b").Transform];
        var sprite = new Sprite(Texture.White);
        var items = Enumerable.Range(0, 5000).Select(i => new SceneObject("item", parents[i % 2]).Add<SpriteRenderer>()).ToList();
        items.ForEach(item => item.Sprite = sprite);
        var dice = new Random(1);
        return () =>
        {
            // The same sprite may be drawn twice in a frame and then ends under its old parent, so
            // up to 200 sprites differ afterwards. With 0 only the frame itself is left.
            for (var i = 0; i < moved; i++)
            {
                var item = items[dice.Next(items.Count)].Transform;
                item.SetParent(item.Parent == parents[0] ? parents[1] : parents[0]);
            }
            Host.RunFrame();
        };
    });
}
