/*
 * Checks how the client reads its command line, how it holds its data folder, and what it prints
 * when it can't start. Options are parsed first and then given to DataFolder.TryHold, which
 * returns null and prints the reason when it fails. ConsoleErrorsOf catches what is printed, so
 * these tests change the console of the whole process for a moment.
 */
using Client.Desktop;
using Xunit;

namespace Client.Desktop.Tests;

public sealed class OptionsTests
{
    [Fact]
    public void Options_are_read()
    {
        // The list holds the scenes that --scene accepts: "start" passes here, while "nowhere"
        // fails below, where the list is empty.
        var options = new Options(["start"]);
        options.Parse(["--headless", "--scene", "start", "--size", "800x600", "--language", "German", "--data", "x", "--server",
            "localhost:80"]);
        Assert.Equal((true, "start", 800, 600, "German", "x", "localhost:80"),
            (options.Headless, options.SceneName, options.Width, options.Height, options.Language, options.Data, options.Server));
    }

    [Theory]
    [InlineData("--scenes", "There is no option '--scenes'")]
    [InlineData("--scene", "--scene needs a value: NAME")]
    [InlineData("--scene nowhere", "--scene NAME can't be 'nowhere'")]
    [InlineData("--size 800", "--size WxH can't be '800'")]
    [InlineData("--headless --size 800x0", "--size WxH can't be '800x0'")]
    [InlineData("--server localhost", "--server HOST:PORT can't be")]
    [InlineData("--after -1", "--after SECONDS can't be")]
    [InlineData("--headless --screenshot x.png", "--screenshot needs a window")]
    public void Wrong_options_say_what_is_wrong(string line, string error)
    {
        Assert.StartsWith(error, Assert.Throws<FormatException>(() => new Options([]).Parse(line.Split(' '))).Message);
        // Read meets the same mistake without throwing: it returns false and sets the exit code to
        // 2.
        Assert.False(new Options([]).Read(line.Split(' '), out var exitCode));
        Assert.Equal(2, exitCode);
    }

    [Fact]
    public void Only_one_game_at_a_time_runs_on_a_data_folder_and_its_language_tells_so()
    {
        var folder = Directory.CreateTempSubdirectory("client-test-").FullName;
        var options = new Options([]);
        options.Parse(["--headless", "--data", folder]);
        for (var run = 0; run < 2; run++)           // the second finds the file that the first has left
        {
            // Held until the end of each round, so the second TryHold must fail even within the
            // same process, and the next round must succeed again.
            using var first = DataFolder.TryHold(options);
            Assert.NotNull(first);
            Assert.Null(DataFolder.TryHold(options));
        }
        using (DataFolder.TryHold(options))
        {
            // No --language has been given yet, so the German message can only come from this
            // file.
            File.WriteAllText(Path.Combine(folder, "config.json"), """{ "LanguageId": 1 }""");
            Assert.Contains("Das Spiel läuft schon", ConsoleErrorsOf(() => Assert.Null(DataFolder.TryHold(options))));
            File.Delete(Path.Combine(folder, "config.json"));           // as in the first moments of the first start
            // A second Parse adds to the first: --data must still hold, or TryHold would find
            // another folder and succeed.
            options.Parse(["--language", "German"]);
            Assert.Contains("Das Spiel läuft schon", ConsoleErrorsOf(() => Assert.Null(DataFolder.TryHold(options))));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_data_folder_that_cant_be_made_is_told_before_anything_else_fails()
    {
        const string locked = "/sys";           // also for the system's administrator
        // Elsewhere the folder could perhaps be made, and the test would prove nothing.
        Assert.SkipUnless(Directory.Exists(locked), "Only Linux has such a folder");
        var options = new Options([]);
        options.Parse(["--headless", "--language", "English", "--data", locked + "/game"]);
        Assert.Contains("start with --data", ConsoleErrorsOf(() => Assert.Null(DataFolder.TryHold(options))));
    }

    [Fact]
    public void The_last_line_says_why_the_program_failed()
    {
        var file = Path.GetTempFileName();
        // Runs the real entry point within this process. The array is wrapped in another because
        // Invoke takes a list of parameters, and the entry point has a single one. A file stands
        // where the data folder should be, so the start must fail.
        var lines = ConsoleErrorsOf(() =>
            Assert.Equal(1, typeof(Options).Assembly.EntryPoint!.Invoke(null, [new[] { "--headless", "--data", file }])));
        File.Delete(file);
        // The line break put in front lets the pattern find the start of a line even when
        // "Failed:" is in the first one.
        Assert.Matches($"\nFailed: .*{Path.GetFileName(file)}.*\n$", "\n" + lines);
    }

    static string ConsoleErrorsOf(Action action)
    {
        var console = Console.Error;
        var lines = new StringWriter();
        Console.SetError(lines);
        try
        {
            action();
        }
        finally
        {
            // Also after a failed assertion, or later tests would print into this writer.
            Console.SetError(console);
        }
        return lines.ToString();
    }
}
