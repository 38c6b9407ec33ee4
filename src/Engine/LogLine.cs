namespace Engine;

public readonly record struct LogLine(LogKind Kind, string Channel, string Text, string? Stack)
{
    public override string ToString() => Kind == LogKind.Info ? $"[{Channel}] {Text}" : $"[{Channel}] {Kind.ToString().ToUpperInvariant()} {Text}";
}
