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
        // Raw strings can hold others, in their interpolations. Each begins at the end of a line and ends at the beginning of one.
        const string Mark = "\"\"\"";
        var depth = 0;
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            var rest = line.AsSpan().TrimStart();
            if (depth > 0 && rest.StartsWith(Mark))
            {
                depth--;
                rest = rest[Mark.Length..];
            }
            var isCode = depth == 0 && !line.Contains(Mark, StringComparison.Ordinal);
            if (rest.EndsWith(Mark) && rest.Count(Mark) % 2 == 1) depth++;
            if (isCode && line.Length > GreatestWidth) yield return $"{file}({index + 1}): {line.Length} columns";
        }
    }
}
