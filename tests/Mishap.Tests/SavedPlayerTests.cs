using DevServer;
using DevServer.Game;
using Engine;
using Game.Tests;
using Samples;
using Xunit;

namespace Mishap.Tests;

public sealed class SavedPlayerTests : GameTest
{
    [Fact]
    public void Only_what_has_changed_is_saved_and_a_damaged_file_is_restored_or_stops_the_server_untouched()
    {
        StartSampleServer(savesPlayers: true);
        WalkAll(Road.Start(), TownSteps.Upgrade("hall"), Steps.Until(() => Sight.Stock("wood") == 900, "the upgrade was paid"));
        var folder = Path.Combine(Folders.Data, "players");
        var path = Assert.Single(Directory.GetFiles(folder, "*.json"));
        var saved = File.ReadAllText(path);
        Assert.Contains("\"wood\":900", saved);
        Assert.DoesNotContain("city_rules", saved);

        File.WriteAllText(path, saved.Replace("\"wood\":900", "\"wood\":800", StringComparison.Ordinal));
        GameServer.Start(0, Path.Combine(Folders.Content, "server"), players: folder).Dispose();
        Assert.Equal(saved, File.ReadAllText(path));
        Assert.All(Directory.GetFiles(folder, "*.json*"), static file => Assert.True(OperatingSystem.IsWindows()
            || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite)));

        File.Delete(path);
        GameServer.Start(0, Path.Combine(Folders.Content, "server"), players: folder).Dispose();
        Assert.Equal(saved, File.ReadAllText(path));

        File.Delete(path + ".spare");
        File.WriteAllText(path, saved[..^20]);
        var error = Assert.Throws<InvalidDataException>(() =>
            GameServer.Start(0, Path.Combine(Folders.Content, "server"), players: folder));
        Assert.Contains(path, error.Message);
        Assert.Equal(saved[..^20], File.ReadAllText(path));
    }

    [Fact]
    public void A_second_server_does_not_start_on_the_players_of_the_first()
    {
        var first = StartSampleServer(savesPlayers: true);
        var players = Path.Combine(Folders.Data, "players");
        var options = new ServerOptions { Content = Folders.Content, Players = players, GamePort = 0, AssetPort = 0 };
        Assert.Null(SampleServer.TryStart(options, out var failure));
        Assert.Contains(players, failure);
        first.Dispose();
        using var second = SampleServer.TryStart(options, out _);
        Assert.NotNull(second);
    }

    [Fact]
    public void A_command_that_can_not_be_saved_is_undone_and_the_player_reads_why()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs /dev/full.");
        StartSampleServer(savesPlayers: true);
        Walk(Road.Start());
        var players = Directory.CreateDirectory(Path.Combine(Folders.Data, "players"));
        File.CreateSymbolicLink(Path.Combine(players.FullName, "1001.json.new"), "/dev/full");
        WalkAll(TownSteps.Upgrade("hall"),
            Steps.Until(() => Sight.Label("Notice", "frame/label").Contains("disk", StringComparison.Ordinal), "a notice told why"));
        Client.UI.Facade.ZVUINew.Reload();
        WalkAll(Steps.Until(() => Sight.Part("Loading") != null, "the reload began"), Road.Home(), Steps.Pause(1.5));
        Assert.Equal(1200, Sight.Stock("wood"));
    }
}
