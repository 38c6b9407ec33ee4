using System.Diagnostics;

namespace Benchmarks.Measuring;

/// <summary>A benchmark that prints its figures, a line each.</summary>
/// <param name="Aim">The figure to reach. It is for the reader: nothing asserts it, since a busy machine misses any.</param>
sealed record Subject(string Name, Action Run, string Aim = "")
{
    /// <summary>
    /// Runs each in a process of its own, so that none inherits static state or a full heap. Returns false if one failed.
    /// </summary>
    public static bool PrintTable(IEnumerable<Subject> subjects)
    {
        var allRan = true;
        Console.WriteLine("| Subject | Aim | Measured |\n|---|---|---|");
        foreach (var (name, _, aim) in subjects)
        {
            using var process = Process.Start(
                new ProcessStartInfo(Environment.ProcessPath!, name) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            var log = process.StandardError.ReadToEndAsync();
            var output = process.StandardOutput.ReadToEnd();
            var lines = output.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).ToList();
            Task.WaitAll(log, process.WaitForExitAsync());
            if (process.ExitCode != 0) lines.Add($"FAILED with exit code {process.ExitCode}; run it alone to see why");
            allRan &= process.ExitCode == 0;
            foreach (var (i, line) in lines.Index()) Console.WriteLine(i == 0 ? $"| {name} | {aim} | {line} |" : $"| | | {line} |");
        }
        return allRan;
    }
}
