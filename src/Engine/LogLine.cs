using System.Buffers;
using System.Text;

namespace Engine;

public readonly record struct LogLine(LogKind Kind, string Channel, string Text, string? Stack)
{
    /// <summary>
    /// All control characters but tabs and line breaks. A lone carriage return is one, since what follows would overwrite the line.
    /// </summary>
    static readonly SearchValues<char> s_controls = SearchValues.Create(
        [.. Enumerable.Range(0, 0xA0).Select(static code => (char)code).Where(static c => char.IsControl(c) && c is not ('\t' or '\n'))]);

    /// <summary>The exception that led to the line. Its texts may hold secrets, which are hidden in those of the line.</summary>
    public Exception? Error { get; init; }

    /// <summary>True for an error or warning that healthy runs write too; see <see cref="Log.RoutineError"/>.</summary>
    public bool IsRoutine { get; init; }

    /// <summary>Whether the line says that something has really gone wrong.</summary>
    public bool IsFailure => Kind == LogKind.Error && !IsRoutine;

    public override string ToString()
    {
        if (Kind == LogKind.Info) return $"[{Channel}] {Printable(Text)}";
        var mark = IsRoutine ? "(routine)" : Kind.ToString().ToUpperInvariant();
        return $"[{Channel}] {mark} {Printable(Text)}";
    }

    /// <summary>
    /// Writes control characters out, as "\x1B", because a text from a script or a server could steer the terminal with them.
    /// </summary>
    public static string Printable(string text)
    {
        if (!text.AsSpan().ContainsAny(s_controls)) return text;
        var shown = new StringBuilder(text.Length + 16);
        for (var i = 0; i < text.Length; i++)
        {
            var isLineBreak = text[i] == '\r' && i + 1 < text.Length && text[i + 1] == '\n';
            if (isLineBreak || !s_controls.Contains(text[i])) shown.Append(text[i]);
            else shown.Append($"\\x{(int)text[i]:X2}");
        }
        return shown.ToString();
    }
}
