using Testing;
using Xunit;

namespace Client.Tests.Fight.Cutscenes;

public sealed class CutsceneSceneTests : Headless
{
    [Fact]
    public void The_cutscene_scene_plays_both_timelines_and_skips_the_one_that_was_seen() =>
        Assert.Contains("The second battle has skipped the cutscene", PlaySample("cutscene"));
}
