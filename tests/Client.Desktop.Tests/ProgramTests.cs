/*
 * Starts the programs with dotnet from the tests' own output folder and judges them by exit code
 * and printed text. Describe prepares a call with both streams redirected. Run waits for the end
 * and returns everything, while Start leaves the process to the caller, who must read its streams
 * and end it. Content is written into the test's own folder before a program starts.
 */
using System.Diagnostics;
using System.Net.Sockets;
using Engine;
using Testing;
using Xunit;

namespace Client.Desktop.Tests;

/// <summary>Runs the client, the packer and the sample server as processes of their own.</summary>
public sealed class ProgramTests : Headless
{
    static string InFolder(string file) => Path.Combine(AppContext.BaseDirectory, file);

    static ProcessStartInfo Describe(params string[] arguments) =>
        new("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true };

    static Process Start(string program, params string[] arguments) => Process.Start(Describe([InFolder($"{program}.dll"), .. arguments]))!;

    static (int ExitCode, string Output, string Errors) Run(string program, params string[] arguments) =>
        Run(Describe([InFolder($"{program}.dll"), .. arguments]));

    static (int ExitCode, string Output, string Errors) Run(ProcessStartInfo start)
    {
        using var process = Process.Start(start)!;
        // Both streams are read while the process runs. If one were left until later, its pipe
        // could fill up, and the program would wait for a reader until the time is over.
        var output = process.StandardOutput.ReadToEndAsync();
        var errors = process.StandardError.ReadToEndAsync();
        if (!process.WaitForExit(120_000)) process.Kill();
        return (process.ExitCode, output.Result, errors.Result);
    }

    [Fact]
    public void The_packer_publishes_and_says_what_it_did()
    {
        WriteContent("packages/lua/a.lua", "return 1");
        WriteContent("packages/ui/two.dots.txt", "x");
        var target = Path.Combine(OwnContent, "..", "out");
        var (exitCode, output, errors) = Run("Packer", "publish", "--content", OwnContent, "--out", target, "--url",
            "http://host", "--env", "qa");
        Assert.Equal(0, exitCode);
        Assert.StartsWith("2 assets; ", output);
        Assert.Contains("two.dots.txt", errors);
        Assert.Contains(Directory.GetFiles(target, "*", SearchOption.AllDirectories),
            file => File.ReadAllText(file).Contains("http://host/assets_qa/"));
    }

    [Theory]
    [InlineData("Packer", "publish --content x --out y --url host", 2, "Packer publish --content FOLDER")]
    [InlineData("Packer", "publish --content nowhere --out y --url http://host", 1, "nowhere")]
    [InlineData("Packer", "resources nowhere", 1, "nowhere")]
    [InlineData("DevServer", "--game-port 70000", 2, "game-port")]
    [InlineData("DevServer", "--gameport 0", 2, "gameport")]
    [InlineData("DevServer", "--game-port 0 --asset-port 0 --fault nonsense --fault drop", 1, "nonsense")]
    public void A_mistake_in_the_call_is_named(string program, string line, int exitCode, string named)
    {
        // The cases tell two codes apart: 2 for options that are unknown or malformed, and 1 for a
        // folder or a fault that doesn't exist.
        var result = Run(program, line.Split(' '));
        Assert.Contains(named, result.Errors);
        Assert.Equal(exitCode, result.ExitCode);
    }

    [Fact]
    public void The_server_prints_where_it_listens_and_ends_in_order()
    {
        Directory.CreateDirectory(Path.Combine(OwnContent, "server"));
        WriteContent("packages/ui/two.dots.txt", "x");
        // Port 0 lets the system choose a free one, so that tests don't collide. The real numbers
        // are read from the output.
        using var server = Start("DevServer", "--content", OwnContent, "--game-port", "0", "--asset-port", "0");
        try
        {
            // ReadLine gives null when the server has ended early. Its errors then take the place
            // of the line and show up in the failed assertion.
            Assert.StartsWith("Web server: http://127.0.0.1:", server.StandardOutput.ReadLine() ?? server.StandardError.ReadToEnd());
            using var client = new TcpClient("127.0.0.1",
                int.Parse(server.StandardOutput.ReadLine()!["Game server: 127.0.0.1:".Length..], null));
            // There is neither sh nor this signal on Windows. The finally block still ends the
            // server.
            if (OperatingSystem.IsWindows()) return;
            // Plain kill asks the process to end and leaves it time to do so, unlike Process.Kill,
            // which would give no exit code of its own.
            Process.Start("sh", ["-c", $"kill {server.Id}"]).Dispose();
            Assert.True(server.WaitForExit(60_000));
            Assert.Equal(0, server.ExitCode);
            Assert.Matches("^[-0-9]+ [:0-9]+ warning: ", server.StandardError.ReadToEnd());
        }
        finally
        {
            // Does nothing to a server that has ended already; it matters when an assertion fails
            // before that.
            server.Kill();
        }
    }

    /// <summary>A desktop may start programs without a stream for errors, or keep those in a file, on a disk that is full now.</summary>
    [Theory]
    [InlineData("2>&-")]
    [InlineData("2>/dev/full")]
    public void A_client_that_cant_print_still_ends_in_order(string streams)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs /dev/full.");
        // The path comes after the script and so becomes $0, which spares quoting it inside. With
        // exec, dotnet takes the shell's place, and its exit code is the one that Run sees.
        // /dev/null is no folder, so the client must fail and has a reason to print, which these
        // streams refuse.
        var start = Describe("-c", $"exec dotnet \"$0\" --headless --data /dev/null/x {streams}", InFolder("Client.Desktop.dll"));
        // Describe names dotnet as the program; here the shell has to start it, since only the
        // shell understands the redirections.
        start.FileName = "sh";
        Assert.Equal(1, Run(start).ExitCode);
    }

    [Fact]
    public void An_uncaught_exception_of_another_thread_ends_the_client_and_is_printed_without_its_secret()
    {
        // The hook brings this assembly into the client, which then needs all that the tests stand on.
        const string Tests = "Client.Desktop.Tests";
        string[] tests = ["--runtimeconfig", InFolder($"{Tests}.runtimeconfig.json"), "--depsfile", InFolder($"{Tests}.deps.json")];
        var start = Describe(["exec", .. tests, InFolder("Client.Desktop.dll"),
            "--headless", "--data", Path.Combine(Folders.Data, "client"), "--server", "127.0.0.1:1"]);
        // The runtime loads the assembly named here and calls its StartupHook before the client's
        // own entry point, so the client itself needs no code for this test.
        start.Environment["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location;
        var (exitCode, output, errors) = Run(start);
        Assert.Contains("Failed: The program can't go on: The worker lost token=***", errors);
        // Both streams are joined, so the secret is missed in neither.
        Assert.DoesNotContain(StartupHook.Secret, output + errors);
        Assert.Equal(1, exitCode);
    }
}
