/*
 * Runs the whole fight sample and checks the lines it reports, from the battle starts and script
 * answers to the resources still held after each leaving.
 */
using Testing;
using Xunit;

namespace Client.Tests.Fight.Core;

public sealed class FightSceneTests : Headless
{
    [Fact]
    public void The_fight_scene_plays_its_stage_twice_and_gives_all_back()
    {
        var told = PlaySample("fight");
        Assert.Equal(4, told.Count(line => line.StartsWith("Start: ")));
        Assert.Contains("The script answers False, True and 2", told);
        Assert.Contains(told, line => line.Contains("Notice user:action_guidetolua 172"));
        // Six seconds outlast the five for which ResourceTests finds released resources kept.
        Assert.Equal(2, told.Count(line => line == "Six seconds after leaving, 0 resources and bundles are held"));
    }
}
