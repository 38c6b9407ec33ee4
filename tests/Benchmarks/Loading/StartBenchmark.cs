/*
 * Starts the programs as separate processes, waits for an output or log line that shows how far
 * they have come, and reports the best time of several rounds. Run compares two scenes of the
 * launcher, and RunWithServices compares two programs on one server inside this process; both go
 * through Start, which needs Release builds. RunFromScript starts the script instead and polls the
 * log file in its data folder. Each benchmark makes a temporary data folder with a config, shares
 * it among its rounds and deletes it at the end.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using DevServer;
using Engine;

namespace Benchmarks.Loading;

/// <summary>
/// The whole start without a window and with nothing to download, against a scene that does next to nothing. Each run is a new process.
/// </summary>
static class StartBenchmark
{
    /// <summary>
    /// Run makes this many starts of each scene; the other two benchmarks make one more, four.
    /// </summary>
    const int Rounds = 3;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("start-");
        File.WriteAllText(Path.Combine(data.FullName, "config.json"), """{"PrivacyNotify":true}""");
        var game = Best("start");
        var plain = Best("lua");
        Console.WriteLine(
            $"start the game, against opening a plain scene: time {game.Seconds / plain.Seconds:0.00} ({game.Seconds:0.00} s to "
                + $"{plain.Seconds:0.00} s), "
            + $"memory {game.Bytes >> 20} MB to {plain.Bytes >> 20} MB; longest steps: {game.Steps}");
        data.Delete(true);

        (double Seconds, long Bytes, string Steps) Best(string scene)
        {
            string[] options = ["--game-port", "0", "--asset-port", "0", "--data", data.FullName];
            // Tuples compare by their first item, so Min picks the fastest start, and the memory
            // and steps printed belong to that same run.
            return Enumerable.Range(0, Rounds).Select(_ => Start("Launcher", scene, options)).Min();
        }
    }

    /// <summary>What a player waits for from ./run.sh on, when all is built and made. It needs a screen.</summary>
    public static void RunFromScript()
    {
        var data = Directory.CreateTempSubdirectory("start-");
        File.WriteAllText(Path.Combine(data.FullName, "config.json"), """{"PrivacyNotify":true}""");
        var log = Path.Combine(data.FullName, "log.txt");
        var window = double.MaxValue;
        var town = double.MaxValue;
        for (var i = 0; i <= Rounds; i++)
        {
            // A log left from the previous round would already contain the lines that WaitFor
            // looks for, and the wait would end at once.
            File.Delete(log);
            var watch = Stopwatch.StartNew();
            using var process = Process.Start(new ProcessStartInfo(Path.Combine(Folders.Content, "../run.sh"), ["--data", data.FullName])
            {
                RedirectStandardError = true,
            })!;
            // Both waits read the same stopwatch, so the time to the town includes the time to the
            // window. The two minima may come from different rounds.
            window = Math.Min(window, WaitFor("The window is open"));
            town = Math.Min(town, WaitFor("The start took"));
            process.Kill();
            // Kill only requests the end, so this waits until the process is gone before the next
            // round deletes the log or the folder is removed.
            process.WaitForExit();

            double WaitFor(string line)
            {
                while (!File.Exists(log) || !File.ReadAllText(log).Contains(line, StringComparison.Ordinal))
                {
                    if (process.HasExited) throw new InvalidOperationException(process.StandardError.ReadToEnd());
                    // Serves as a pause of 10 ms between polls that ends early if the process
                    // exits; the next pass then throws with its error output.
                    process.WaitForExit(10);
                }
                return watch.Elapsed.TotalSeconds;
            }
        }
        Console.WriteLine($"from ./run.sh to the window {window:0.00} s, to the town {town:0.00} s");
        data.Delete(true);
    }

    /// <summary>
    /// The launcher has the services' stand-ins, and the player's program has none. Both use one server, and run in turns.
    /// </summary>
    public static void RunWithServices()
    {
        var data = Directory.CreateTempSubdirectory("start-");
        File.WriteAllText(Path.Combine(data.FullName, "config.json"), """{"PrivacyNotify":true}""");
        using var server = new SampleServer(new ServerOptions
        {
            Content = Folders.Content,
            GamePort = 0,
            AssetPort = 0,
            EventPort = 0,
            Collect = data.FullName,
            Log = static _ => { },
        });
        string[] options = ["--server", server.GameAddress, "--web", server.WebAddress, "--data", data.FullName];
        // Each round times the launcher first and the player's program second, so a busy spell
        // tends to touch both. ToList keeps the results; without it, each Min below would start
        // all the processes again.
        var rounds = Enumerable.Range(0, Rounds + 1).Select(_ => (With: TimeOf("Launcher"), Without: TimeOf("Client.Desktop"))).ToList();
        var with = rounds.Min(round => round.With);
        var without = rounds.Min(round => round.Without);
        Console.WriteLine($"start with all stand-ins, against none: time {with / without:0.00} ({with:0.00} s to {without:0.00} s)");
        data.Delete(true);

        double TimeOf(string project) => Start(project, "start", options).Seconds;
    }

    /// <summary>
    /// Measures from just before the process starts until its scene is up, then kills it. Steps are
    /// gathered for the scene "start" alone and stay empty for others.
    /// </summary>
    static (double Seconds, long Bytes, string Steps) Start(string project, string scene, string[] options)
    {
        var program = Path.Combine(Folders.Content, $"../src/{project}/bin/Release/net10.0/{project}");
        string[] arguments = ["--headless", "--scene", scene, .. options];
        var watch = Stopwatch.StartNew();
        using var process = Process.Start(
            new ProcessStartInfo(program, arguments) { RedirectStandardError = true, RedirectStandardOutput = true })!;
        var steps = new List<Match>();
        if (scene == "start")
        {
            // Collects the step lines up to the one that ends the start. From "[start] tables: 120
            // ms", group 1 keeps "tables: 120 ms" for printing and group 2 keeps 120 for sorting.
            while (Read(process.StandardError) is var line && !line.Contains("The start took", StringComparison.Ordinal))
                if (Regex.Match(line, @"^\[start\] (.*: (\d+) ms)$") is { Success: true } step) steps.Add(step);
        }
        else
        {
            // The server's addresses come first; the line after them is the scene's.
            while (Read(process.StandardOutput).Contains(" server: ", StringComparison.Ordinal)) { }
        }
        // Must come before Kill, because the working set can be read only while the process lives.
        // The three steps with the most milliseconds are kept, longest first.
        var result = (watch.Elapsed.TotalSeconds, process.WorkingSet64,
            string.Join(", ", steps.OrderByDescending(step => int.Parse(step.Groups[2].Value)).Take(3)
                .Select(step => step.Groups[1].Value)));
        process.Kill();
        process.WaitForExit();
        return result;
    }

    /// <summary>
    /// ReadLine gives null once the stream has ended, so a program that dies early causes an
    /// exception here instead of an endless wait.
    /// </summary>
    static string Read(StreamReader output) =>
        output.ReadLine() ?? throw new InvalidOperationException("The program ended before its scene was up");
}
