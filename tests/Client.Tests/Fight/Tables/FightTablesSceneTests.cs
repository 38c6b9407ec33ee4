using Testing;
using Xunit;

namespace Client.Tests.Fight.Tables;

public sealed class FightTablesSceneTests : Headless
{
    [Fact]
    public void The_scene_downloads_the_tables_and_follows_their_links()
    {
        var told = PlaySample("fight-tables");
        Assert.Contains(told, line => line.StartsWith("CsvFactorCfg: ") && !line.EndsWith(" 0"));
        Assert.Contains(told, line => line.Contains("impact "));
        Assert.Contains(told, line => line.Contains(" of monster "));
        Assert.Contains("    a listener hears \"Time is up\" at step 10", told);
    }
}
