namespace Packer.Fight;

/// <summary>Collects the mistakes of a run, so that a writer sees all of them at once.</summary>
sealed class Mistakes
{
    readonly List<(string Path, int Line, string Text)> _found = [];

    /// <summary>Line 0 stands for the whole file.</summary>
    public void Add(string path, int line, string text) => _found.Add((path, line, text));

    public void Add(SourceRow row, string column, string text) => Add(row.Path, row.Line, $"{column}: {text}");

    /// <summary>Throws one FormatException with a line for each mistake, in the order of files and lines.</summary>
    public void ThrowIfAny()
    {
        if (_found.Count == 0) return;
        throw new FormatException(string.Join('\n', _found.OrderBy(found => found.Path, StringComparer.Ordinal).ThenBy(found => found.Line)
            .Select(found => found.Line == 0 ? $"{found.Path}: {found.Text}" : $"{found.Path}:{found.Line}: {found.Text}")));
    }
}
