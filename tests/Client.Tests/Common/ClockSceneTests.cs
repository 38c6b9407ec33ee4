using Engine;
using Engine.Scenes;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public class ClockSceneTests : Headless
{
    /// <summary>Two runs of the scene tell the same; only the workers' order is open.</summary>
    [Fact]
    public void The_scene_tells_the_same_each_time()
    {
        var (hashes, rest) = Play();
        Assert.Equal(Scene.Names.Length, hashes.Length);
        Assert.Equal(
            ["The first timer fires", "The guarded timer fires", "Label 2 goes: it was used longest ago", "The last timer fires"],
            rest.Where(line => line.Contains("timer") || line.Contains("Label")));
        var again = Play();
        Assert.Equal(hashes, again.Hashes);
        Assert.Equal(rest, again.Others);
    }

    static (string[] Hashes, string[] Others) Play()
    {
        var console = Console.Out;
        var told = new StringWriter();
        Console.SetOut(told);
        Host.Stop();
        Host.Start(new HostOptions());
        Scene.Open("clock");
        for (var start = Environment.TickCount64; !Host.QuitRequested && Environment.TickCount64 - start < 30_000;) Frame();
        Console.SetOut(console);
        var lines = told.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
        return ([.. lines.Where(line => line.Contains(".json")).Order()], [.. lines.Where(line => !line.Contains(".json"))]);
    }
}
