using Testing;
using Xunit;

namespace Client.Tests.Fight.Skills;

public sealed class SkillsSceneTests : Headless
{
    [Fact]
    public void Every_sample_skill_does_what_its_trial_says() => Assert.StartsWith("Every skill", PlaySample("skills")[^1]);
}
