/*
 * Measures the cost of calls from Lua and of opening a whole window. RunCalls times Lua loops
 * around ZVUINew.SetTransPos, with and without a path, against loops around the trivial Plain.Add.
 * RunMail waits until the sample's mailbox shows its letter, then closes and reopens the window 21
 * times and prints the median and the worst time.
 */
using System.Globalization;
using Benchmarks.Measuring;
using Client.Resources.Pools;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Lua;
using Engine.Objects;
using Engine.Scenes;
using Samples;

namespace Benchmarks.Drawn;

/// <summary>The facade's calls from Lua, and opening the sample game's mailbox.</summary>
[LuaClasses(typeof(Plain))]
static partial class FacadeBenchmark
{
    /// <summary>
    /// About 33.3 ms, the unit in which RunMail gives its times.
    /// </summary>
    const double TwoFramesMs = 2000.0 / 60;

    public static void RunCalls()
    {
        Host.Start(new HostOptions());
        using var env = new LuaEnv();
        Classes.AddAll(env);
        AddTo(env);
        var root = new SceneObject("root").Transform;
        // Nests icon in list and list in frame, to match the path 'frame/list/icon' below root.
        _ = new SceneObject("icon", new SceneObject("list", new SceneObject("frame", root).Transform).Transform);
        env.Globals.Set("root", root);

        // Pastes the call into a Lua loop and takes the chunk's first result, the function, as a
        // delegate. The locals spare a lookup of globals in each pass, which would otherwise blur
        // the difference between the calls.
        Action Loop(string call) => ((LuaFunction)env.Run($"""
            local Add, SetTransPos, root = FacadeBenchmark.Plain.Add, ZVUINew.SetTransPos, root
            return function() for i = 1, 100000 do {call} end end
            """, "benchmark")[0]!).As<Action>();
        Ratio.Print("SetTransPos with a path of three names, against a call with two numbers",
            Loop("SetTransPos(i, 2, 3, root, 'frame/list/icon')"), Loop("Add(i, 2)"));
        Ratio.Print("the same without a path", Loop("SetTransPos(i, 2, 3, root)"), Loop("Add(i, 2)"));
        Host.Stop();
    }

    /// <summary>Each round reads the bundle from disk, builds and fills the window, and runs the frame in which it first shows.</summary>
    public static void RunMail()
    {
        using var stage = new GameStage("mail");
        Host.Start(stage.Options);
        stage.Connect();
        Sample.Open("mail");
        while (!ZVUINew.GetActive(ZVUIManager.GetViewTrans("Mail"), "frame/letter")) Host.RunFrame();
        // Stopped here, or the sample's routines would go on running beside the measured rounds.
        Scene.Find("Game")?.Get<MailShow>()?.StopRoutines();

        var times = new double[21];
        for (var i = 0; i < times.Length; i++)
        {
            // Closing, destroying and unloading happen before the clock starts, and in this order,
            // so that the timed part has to load and build the window again.
            LuaManager.GameLua!.Run(
                "local mail = require 'mail' local root = mail.root require('shared.windows').close(mail) ZVUINew.DestroySelf(root)",
                "benchmark");
            ResMgr.UnLoadView("ui/view/mail_uiwindow");
            Host.RunFrame();
            var start = ThreadTime.Milliseconds;
            LuaManager.GameLua.Run("require('shared.windows').open(require 'mail')", "benchmark");
            Host.RunFrame();
            times[i] = ThreadTime.Milliseconds - start;
        }
        // Once sorted, index 10 of 21 is the median and the last entry the worst.
        Array.Sort(times);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"opening Mail, against two frames at 60 Hz: {times[times.Length / 2] / TwoFramesMs:0.00}, at worst "
                + $"{times[^1] / TwoFramesMs:0.00}"));
        Host.Stop();
    }

    public static class Plain
    {
        public static double Add(double a, double b) => a + b;
    }
}
