namespace Engine;

public readonly record struct LogLine(LogKind Kind, string Channel, string Text, string? Stack)
{
    /// <summary>True for an error line that healthy runs write too; see <see cref="Log.RoutineError"/>.</summary>
    public bool IsRoutine { get; init; }

    /// <summary>Whether the line says that something has really gone wrong.</summary>
    public bool IsFailure => Kind == LogKind.Error && !IsRoutine;

    public override string ToString() =>
        Kind == LogKind.Info
            ? $"[{Channel}] {Text}"
            : $"[{Channel}] {(IsRoutine ? "(routine)" : Kind.ToString().ToUpperInvariant())} {Text}";
}
