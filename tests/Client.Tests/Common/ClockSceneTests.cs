using Samples;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public class ClockSceneTests : Headless
{
    /// <summary>Two runs of the scene print the same, apart from the order in which the workers finish.</summary>
    [Fact]
    public void The_scene_tells_the_same_each_time()
    {
        var (hashes, rest) = Play();
        Assert.Equal(Directory.GetFiles(Sample.FolderOf("canvas"), "*.json", SearchOption.AllDirectories).Length, hashes.Length);
        Assert.Equal(
            ["The first timer fires", "The guarded timer fires", "Label 2 goes: it was used longest ago", "The last timer fires"],
            rest.Where(line => line.Contains("timer") || line.Contains("Label")));
        var again = Play();
        Assert.Equal(hashes, again.Hashes);
        Assert.Equal(rest, again.Others);
    }

    (string[] Hashes, string[] Others) Play()
    {
        Restart();
        var lines = PlaySample("clock");
        return ([.. lines.Where(line => line.Contains(".json")).Order()], [.. lines.Where(line => !line.Contains(".json"))]);
    }
}
