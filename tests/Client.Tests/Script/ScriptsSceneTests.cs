using Client.App;
using Client.Tests.App;
using Engine;
using Engine.Frames;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Script;

public sealed class ScriptsSceneTests : WholeClient
{
    [Fact]
    public void Scripts_run_fail_and_survive_many_reloads()
    {
        var console = Console.Out;
        using var told = new StringWriter();
        Console.SetOut(told);
        Const.GAME_INIT_FINISH = false;
        Scene.Open("scripts");
        while (!Host.QuitRequested && Clock.Frame < 5000) Frame();
        Console.SetOut(console);

        Expect("MockLua:8: The script fails on purpose");
        for (var start = 0; start <= 20; start++)
        {
            Array.ForEach(GameTests.StartErrors, Expect);
            if (start > 0) Array.ForEach(GameTests.StartErrors[..2], Expect);
        }
        var lines = told.ToString().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(
        [
            "C# asks: What can you do?",
            "After a second of waiting, 62 frames and 51 fixed steps have run",
            "A static file says: bread costs 3",
            "LuaManager.Step of 'Game' failed: MockLua:8: The script fails on purpose",
            "After the error, frames go on: true",
            "The scripts answer: It runs on android",
        ], lines[..6]);
        Assert.StartsWith("Reload 20: ", lines[^1]);
    }
}
