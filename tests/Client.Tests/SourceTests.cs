using Engine;
using Xunit;

namespace Client.Tests;

/// <summary>What holds for every source file of the project.</summary>
public sealed class SourceTests
{
    const int GreatestWidth = 140;

    /// <summary>Data in raw strings is free, and so is generated code.</summary>
    [Fact]
    public void No_line_is_over_140_columns()
    {
        var root = Path.GetFullPath(Path.Combine(Folders.Content, ".."));
        string[] generated = ["/obj/", "/bin/", "/src/Protocol/Messages/"];
        var files = new[] { "src", "samples", "tests", "tools" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
            .Where(file => !generated.Any(part => file.Replace('\\', '/').Contains(part, StringComparison.Ordinal)));
        Assert.Empty(files.SelectMany(LongLines));
    }

    static IEnumerable<string> LongLines(string file)
    {
        var isRaw = false;
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            var marks = line.Split("\"\"\"").Length - 1;
            if (!isRaw && marks == 0 && line.Length > GreatestWidth) yield return $"{file}({index + 1}): {line.Length} columns";
            isRaw ^= marks % 2 == 1;
        }
    }
}
