using DevServer.Game;
using Engine;
using Samples;
using Xunit;

namespace Game.Tests;

public sealed class SavedPlayerTests : GameTest
{
    [Fact]
    public void Only_what_has_changed_is_saved_and_a_damaged_file_stops_the_server_untouched()
    {
        StartSampleServer(savesPlayers: true);
        WalkAll(Road.Start(), TownSteps.Upgrade("hall"), Steps.Until(() => Sight.Stock("wood") == 900, "the upgrade was paid"));
        var folder = Path.Combine(Folders.Data, "players");
        var path = Assert.Single(Directory.GetFiles(folder));
        var saved = File.ReadAllText(path);
        Assert.Contains("\"wood\":900", saved);
        Assert.DoesNotContain("city_rules", saved);

        File.WriteAllText(path, saved[..^20]);
        var error = Assert.Throws<InvalidDataException>(() => GameServer.Start(0, Path.Combine(Folders.Content, "server"), players: folder));
        Assert.Contains(path, error.Message);
        Assert.Equal(saved[..^20], File.ReadAllText(path));
    }
}
