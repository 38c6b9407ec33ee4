namespace DevServer;

/// <summary>What the sample server serves, and where.</summary>
public sealed record ServerOptions
{
    /// <summary>The content folder of the sample game.</summary>
    public required string Content { get; init; }

    /// <summary>A folder laid out like the content folder, whose files are served too and win over it; null for none.</summary>
    public string? Overlay { get; init; }

    /// <summary>A second such folder, between the overlay and the content. Only its server's tables and commands count.</summary>
    public string? SharedOverlay { get; init; }

    /// <summary>
    /// A folder that the publisher has filled, whose assets are served as they are; null publishes the
    /// content at the start and after edits.
    /// </summary>
    public string? ReadyAssets { get; init; }

    /// <summary>
    /// Where made files are kept if the folder beside the content can't be written; null is a place among the user's own files.
    /// </summary>
    public string? SpareCache { get; init; }

    /// <summary>Whether to start although a part of the content can't be published. That part is missing then.</summary>
    public bool LeavesOutBroken { get; init; }

    /// <summary>0 takes a free port. Null takes the usual one, or a free one if that is in use.</summary>
    public int? GamePort { get; init; }

    /// <summary>The HTTP port; 0 and null mean the same as for <see cref="GamePort"/>.</summary>
    public int? AssetPort { get; init; }

    /// <summary>The folder in which the players are saved; null forgets them when the server stops.</summary>
    public string? Players { get; init; }

    /// <summary>Null is the machine's clock.</summary>
    public TimeProvider? Clock { get; init; }

    /// <summary>The folder of the collectors' files; null runs no collectors.</summary>
    public string? Collect { get; init; }

    /// <summary>The event collector's UDP port; 0 and null mean the same as for <see cref="GamePort"/>.</summary>
    public int? EventPort { get; init; }

    /// <summary>Ways to misbehave from the start, one line each.</summary>
    public IReadOnlyList<string> Faults { get; init; } = [];

    /// <summary>
    /// Whether games that are played hear of edited content: they get the server's new tables, and offer a reload for the rest.
    /// </summary>
    public bool TellsEdits { get; init; }

    /// <summary>
    /// Whether the players are those who edit, and hear of mistakes in the content, too. Otherwise only the terminal has them, and
    /// everybody plays on with what was sound last.
    /// </summary>
    public bool TellsMistakes { get; init; } = true;

    /// <summary>
    /// Hears at the start how much of the work on the content is done, and how much there is. Any thread may call it.
    /// </summary>
    public Action<int, int>? Progress { get; init; }

    /// <summary>Hears a line for each request, on the server's threads; null prints them.</summary>
    public Action<string>? Log { get; init; }

    /// <summary>Hears of mistakes in the edited content, on any thread; the terminal shows them if nothing else is said.</summary>
    public Action<string> Warn { get; init; } = static line => Console.Error.WriteLine(line);
}
