using Testing;
using Xunit;

namespace Client.Tests.Diagnostics;

public sealed class DiagnosticsSceneTests : Headless
{
    [Fact]
    public void The_scene_finds_its_mark_at_every_collector()
    {
        Expect("The script failed, as it should");
        StartSampleServer("diagnostics", collects: true);
        Assert.Equal("Checked: the statistics have arrived", PlaySample("diagnostics")[^1]);
    }
}
