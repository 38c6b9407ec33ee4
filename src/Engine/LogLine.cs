namespace Engine;

public readonly record struct LogLine(LogKind Kind, string Channel, string Text, string? Stack)
{
    /// <summary>The exception that led to the line. Its texts may hold secrets, which are hidden in those of the line.</summary>
    public Exception? Error { get; init; }

    /// <summary>True for an error or warning that healthy runs write too; see <see cref="Log.RoutineError"/>.</summary>
    public bool IsRoutine { get; init; }

    /// <summary>Whether the line says that something has really gone wrong.</summary>
    public bool IsFailure => Kind == LogKind.Error && !IsRoutine;

    public override string ToString()
    {
        if (Kind == LogKind.Info) return $"[{Channel}] {Text}";
        var mark = IsRoutine ? "(routine)" : Kind.ToString().ToUpperInvariant();
        return $"[{Channel}] {mark} {Text}";
    }
}
