using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;
using Testing;
using Xunit;

namespace Client.Desktop.Tests;

/// <summary>Makes the folders that a player can get, and plays them where there is neither the repository nor .NET.</summary>
public sealed class PublishedGameTests : Headless
{
    const long GreatestSize = 130_000_000;

    /// <summary>The line with which the loading window closes, and the town shows.</summary>
    const string LastStep = "[start] close: ";

    [Fact]
    public void The_published_game_reaches_the_town_and_writes_nothing_beside_itself()
    {
        var game = Path.Combine(Folders.Data, "game");
        const string table = "server/tables/team.json";
        var earlier = Path.Combine(game, "content", table);
        Directory.CreateDirectory(Path.GetDirectoryName(earlier)!);
        File.WriteAllText(earlier, "{}");           // newer than the source, from an earlier publishing
        Publish("Launcher", game);
        Assert.Equal(File.ReadAllText(Path.Combine(Folders.Content, table)), File.ReadAllText(earlier));
        var before = Files(game);
        Assert.InRange(before.Sum(file => file.Length), 1, GreatestSize);
        var notice = File.ReadAllText(Path.Combine(game, "licenses", "README.txt"));
        Assert.All(before.Where(file => file.Extension == ".dll").Select(file => Path.GetFileNameWithoutExtension(file.Name))
            .Where(IsForeign), name => Assert.Contains(name, notice));

        Assert.Contains(LastStep, PlayUntilTown(game));
        Assert.Equal(before.Select(Describe), Files(game).Select(Describe));
    }

    [Fact]
    public void The_published_client_reaches_the_town_of_another_programs_server()
    {
        var client = Path.Combine(Folders.Data, "client");
        Publish("Client.Desktop", client);
        // A Mac leaves these in an archive.
        foreach (var file in Files(client)) File.WriteAllText(Path.Combine(file.DirectoryName!, "._" + file.Name), "Mac OS X");
        var server = StartSampleServer();
        Assert.Contains(LastStep, PlayUntilTown(client, "--server", server.GameAddress, "--web", server.WebAddress));
    }

    static void Publish(string program, string target)
    {
        var project = Path.Combine(Folders.Content, "..", "src", program);
        using var publish = Process.Start(new ProcessStartInfo("dotnet",
            ["publish", project, "-c", "Release", "-o", target, "-v", "quiet", "--nologo", "-p:RunAnalyzers=false"]))!;
        publish.WaitForExit();
        Assert.Equal(0, publish.ExitCode);
    }

    /// <summary>Plays as a new player until the system asks the program to end, and returns what it has logged.</summary>
    static string PlayUntilTown(string game, params string[] options)
    {
        var data = Directory.CreateDirectory(Path.Combine(Folders.Data, "player")).FullName;
        File.WriteAllText(Path.Combine(data, "config.json"), """{"PrivacyNotify":true}""");
        var program = Path.Combine(game, OperatingSystem.IsWindows() ? "Quillarbet.exe" : "Quillarbet");
        var start = new ProcessStartInfo(program, ["--headless", "--data", data, .. options]) { RedirectStandardError = true };
        // This name wins over DOTNET_ROOT and over the usual places, and that folder has no .NET.
        start.Environment[$"DOTNET_ROOT_{RuntimeInformation.OSArchitecture}".ToUpperInvariant()] = data;
        var temporary = Directory.CreateDirectory(Path.Combine(Folders.Data, "passing")).FullName;
        start.Environment["TMPDIR"] = temporary;
        start.Environment["XDG_DATA_HOME"] = "/sys/home";       // nobody can make it, as in a home that belongs to somebody else
        using var playing = Process.Start(start)!;
        using var watch = new Timer(_ => playing.Kill(), null, TimeSpan.FromMinutes(3), Timeout.InfiniteTimeSpan);
        try
        {
            var told = new List<string>();
            while (playing.StandardError.ReadLine() is { } line)
            {
                told.Add(line);
                if (line.StartsWith(LastStep, StringComparison.Ordinal)) break;
            }
            if (!OperatingSystem.IsWindows())
            {
                Process.Start("sh", ["-c", $"kill {playing.Id}"]).Dispose();
                while (playing.StandardError.ReadLine() != null) { }
                playing.WaitForExit();
                Assert.Empty(Directory.GetFileSystemEntries(temporary));
            }
            return string.Join('\n', told);
        }
        finally
        {
            playing.Kill();
            playing.WaitForExit();
        }
    }

    static FileInfo[] Files(string folder) =>
        [.. new DirectoryInfo(folder).GetFiles("*", SearchOption.AllDirectories).OrderBy(file => file.FullName, StringComparer.Ordinal)];

    static string Describe(FileInfo file) => $"{file.FullName} {file.Length} {file.LastWriteTimeUtc:O}";

    /// <summary>The notice names the runtime's many libraries by their beginnings.</summary>
    static bool IsForeign(string library) =>
        !new[] { "System", "Microsoft", "mscor", "netstandard", "WindowsBase", "Client", "DevServer", "Engine", "Launcher", "Packer",
            "Protocol", "Silk.NET", "SharpGLTF", "protobuf-net" }.Any(part => library.StartsWith(part, StringComparison.Ordinal));
}
