using Samples;
using Testing;
using Xunit;

namespace Client.Tests.Fight.Levels;

public sealed class StagesSceneTests : Headless
{
    [Fact]
    public void Every_stage_is_seen_and_needs_its_player()
    {
        StagesShow.Seeds = 8;
        PlaySample("stages");
    }
}
