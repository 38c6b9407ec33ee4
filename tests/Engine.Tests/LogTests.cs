using Testing;
using Xunit;

namespace Engine.Tests;

public sealed class LogTests : Headless
{
    [Fact]
    public void Repeats_are_folded_on_the_console_but_listeners_hear_them_all()
    {
        var (output, printed) = (Log.Output, new StringWriter { NewLine = "\n" });
        Log.Output = printed;
        for (var i = 0; i < 50; i++)
        {
            Expect("broken");
            Log.Error("test", "broken");
            Log.RoutineError("test", "usual");
        }
        Log.Output = output;
        Assert.Equal("[test] ERROR broken\n[test] (routine) usual\n[test] ERROR broken (10 times now)\n[test] (routine) usual (10 times now)\n", printed.ToString());
    }
}
