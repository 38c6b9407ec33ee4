namespace Protocol;

/// Where the client looks for services until somebody tells it otherwise.
public sealed class Addresses
{
    /// The game server's host; its port comes from the build.
    public required string Game { get; init; }

    /// Begins the addresses of the older services.
    public required string Http { get; init; }
    public required string Translator { get; init; }
    public required string Blog { get; init; }
    public required string Support { get; init; }

    /// Tells whoever asks his own public address.
    public required string Ip { get; init; }

    /// The game server's host on a developer's own machine.
    public required string Debug { get; init; }
}
