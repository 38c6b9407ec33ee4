/*
 * Checks what a player sees in the terminal and what goes into log.txt. Play holds the data folder
 * as a run of the client does, and disposing its result ends that run. The tests swap the
 * process's error stream and restore it with Log.Output in Dispose, so they can't share the
 * process with others that print at the same time.
 */
using System.Text.RegularExpressions;
using Client.Desktop;
using Engine;
using Xunit;

namespace Client.Desktop.Tests;

public sealed class PlayerLogTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("client-test-").FullName;
    /// <summary>
    /// Field initialisers run before the constructor's body, so this keeps the real stream and not
    /// _terminal.
    /// </summary>
    readonly TextWriter _console = Console.Error, _output = Log.Output;
    readonly StringWriter _terminal = new();

    public PlayerLogTests() => Console.SetError(_terminal);

    string Terminal => _terminal.ToString().ReplaceLineEndings("\n");

    string Read(string name) => File.ReadAllText(Path.Combine(_folder, name)).ReplaceLineEndings("\n");

    [Fact]
    public void A_player_sees_errors_and_the_file_has_every_line()
    {
        using (Play())
        {
            Console.WriteLine("the server's line");
            Log.Info("test", "an info");
            Log.Warning("test", "a warning");
            Log.RoutineError("test", "a routine line");
            Log.Error("test", "an error");
            Console.Error.WriteLine("what to do");
        }
        var start = Assert.Single(Terminal.Split('\n'), static line => line.Contains("log.txt", StringComparison.Ordinal));
        Assert.Contains(_folder, start, StringComparison.Ordinal);
        // Exact, so that the info, the warning, the routine line and the standard output are shown
        // to be missing here.
        Assert.Equal($"{start}\n[test] ERROR an error\nwhat to do\n", Terminal);
        string[] lines =
        [
            start, "the server's line", "[test] an info", "[test] WARNING a warning", "[test] (routine) a routine line",
            "[test] ERROR an error", "what to do",
        ];
        Assert.Matches($"^{string.Concat(lines.Select(static line => $@"\d\d:\d\d:\d\d {Regex.Escape(line)}\n"))}$", Read("log.txt"));
    }

    [Fact]
    public void The_log_stays_small_and_keeps_the_run_before()
    {
        for (var run = 0; run < 3; run++)
        {
            using var data = Play();
            // Ten million characters a run, more than both files may hold together, so the log has
            // to be cut during a run, too.
            for (var i = 0; i < 100; i++) Console.WriteLine(new string('x', 100_000));
            Console.WriteLine($"the end of run {run}");
        }
        // An empty fourth run, which pushes the log of run 2 into log.txt.old.
        using (Play()) { }
        var files = new DirectoryInfo(_folder).GetFiles("log*");
        Assert.Equal(2, files.Length);
        Assert.InRange(files.Sum(static file => file.Length), 1, 9_000_000);
        Assert.EndsWith("the end of run 2\n", Read("log.txt.old"), StringComparison.Ordinal);
    }

    [Fact]
    public void A_log_that_cant_go_on_stops_nobody()
    {
        // A folder with something in it can't be replaced by a file, so the old log can't be put
        // there.
        Directory.CreateDirectory(Path.Combine(_folder, "log.txt.old", "in the way"));
        using var data = Play();
        // There is nothing to assert: the test passes when no line throws.
        for (var i = 0; i < 50; i++) Console.WriteLine(new string('x', 100_000));
    }

    public void Dispose()
    {
        Console.SetError(_console);
        Log.Output = _output;
        // Comes last, when the test's using has already ended the run that wrote here.
        Directory.Delete(_folder, recursive: true);
    }

    DataFolder Play()
    {
        var options = new Options([]);
        options.Parse(["--data", _folder]);
        return DataFolder.TryHold(options)!;
    }
}
