using Testing;
using Xunit;

namespace Fight.Tests.Panels;

public sealed class BattleKitSceneTests : Headless
{
    [Fact]
    public void The_kit_scene_tries_all_its_parts() => Assert.Contains("Clicked: toll", PlaySample("battle-kit"));
}
