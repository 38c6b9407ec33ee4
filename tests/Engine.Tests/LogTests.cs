using Testing;
using Xunit;

namespace Engine.Tests;

public sealed class LogTests : Headless
{
    [Fact]
    public void Repeats_are_folded_on_the_console_but_listeners_hear_them_all()
    {
        var output = Log.Output;
        var printed = new StringWriter { NewLine = "\n" };
        Log.Output = printed;
        for (var i = 0; i < 50; i++)
        {
            Expect("broken");
            Log.Error("test", "broken");
            Log.RoutineError("test", "usual");
        }
        Log.Output = output;
        Assert.Equal(
            "[test] ERROR broken\n[test] (routine) usual\n[test] ERROR broken (10 times now)\n[test] (routine) usual (10 times now)\n",
            printed.ToString());
    }

    [Fact]
    public void Hundreds_of_different_faults_in_every_frame_are_folded_too()
    {
        var repeats = new LogRepeats();
        int Printed(long now) => Enumerable.Range(0, 1000).Count(i => repeats.Count($"cell {i} failed", now) == 1);
        Assert.Equal((1000, 0, 1000), (Printed(0), Printed(16), Printed(10_000)));
    }

    [Fact]
    public void A_text_can_not_steer_the_terminal()
    {
        var output = Log.Output;
        var printed = new StringWriter { NewLine = "\n" };
        Log.Output = printed;
        Expect("gone");
        Log.Error("test", "gone\x1B[2J\x07\rhidden\u009B1m\tä\r\n");
        Log.Info("test", "\x1B]0;title\x07");
        Log.Output = output;
        Assert.Equal("[test] ERROR gone\\x1B[2J\\x07\\x0Dhidden\\x9B1m\tä\r\n\n[test] \\x1B]0;title\\x07\n", printed.ToString());
    }

    [Fact]
    public void A_console_that_cannot_be_written_stops_nobody()
    {
        var output = Log.Output;
        Log.Output = new FullDisk();
        Expect("still heard");
        var error = Record.Exception(static () => Log.Error("test", "still heard"));
        Log.Output = output;
        Assert.Null(error);
    }

    sealed class FullDisk : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("No space left on device");
    }
}
