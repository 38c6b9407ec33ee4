/*
 * Plays the "widgets" sample and compares its whole output, in order, with four lines.
 */
using Testing;
using Xunit;

namespace Client.Tests.UI.Widgets;

public sealed class WidgetsSceneTests : Headless
{
    [Fact]
    public void The_scene_works_every_control() =>
        Assert.Equal(["right: 0.75", "left: 0.75", "up: 0.75", "down: 0.75"], PlaySample("widgets"));
}
