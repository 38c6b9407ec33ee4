using Testing;
using Xunit;

namespace Client.Tests.Script;

public sealed class ScriptsSceneTests : Headless
{
    [Fact]
    public void Scripts_run_fail_and_survive_many_reloads()
    {
        Expect("MockLua:9: The script fails on purpose");
        var lines = PlaySample("scripts");
        Assert.Equal(
        [
            "C# asks: What can you do?",
            lines[1],
            "A static file says: bread costs 3",
            "LuaManager.Step of 'Game' failed: MockLua:9: The script fails on purpose",
            "After the error, frames go on: true",
            "The scripts answer: It runs on android",
        ], lines[..6]);
        // The download before it takes a varying number of frames, and waits are checked only in every fifth.
        Assert.Matches("^After a second of waiting, 6\\d frames and (49|5\\d) fixed steps have run$", lines[1]);
        Assert.StartsWith("Reload 20: ", lines[^1]);
    }
}
