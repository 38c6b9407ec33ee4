namespace Protocol;

/// <summary>Where the client looks for services until somebody tells it otherwise.</summary>
public sealed class Addresses
{
    /// <summary>The game server's host; its port comes from the build.</summary>
    public required string Game { get; init; }

    /// <summary>Begins the addresses of the older services.</summary>
    public required string Http { get; init; }
    public required string Translator { get; init; }
    public required string Blog { get; init; }
    public required string Support { get; init; }

    /// <summary>Tells whoever asks his own public address.</summary>
    public required string Ip { get; init; }

    /// <summary>The game server's host on a developer's own machine.</summary>
    public required string Debug { get; init; }
}
