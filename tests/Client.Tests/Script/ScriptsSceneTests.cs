using Testing;
using Xunit;

namespace Client.Tests.Script;

public sealed class ScriptsSceneTests : Headless
{
    [Fact]
    public void Scripts_run_fail_and_survive_many_reloads()
    {
        Expect("MockLua:8: The script fails on purpose");
        var lines = PlaySample("scripts");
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
