namespace Protocol;

/// <summary>The default addresses of the services that the client uses.</summary>
public sealed class Addresses
{
    /// <summary>The game server's host; its port comes from the build.</summary>
    public required string Game { get; init; }

    /// <summary>The URL prefix of the older HTTP services.</summary>
    public required string Http { get; init; }
    public required string Translator { get; init; }
    public required string Blog { get; init; }
    public required string Support { get; init; }

    /// <summary>The service that returns the caller's public IP address.</summary>
    public required string Ip { get; init; }

    /// <summary>The page from which developers download builds, with the project's code.</summary>
    public required string Builds { get; init; }

    // The collectors. An empty address switches its channel off.

    /// <summary>The servers that take behaviour records and exception reports, in the form https://HOST.</summary>
    public required string BehaviourRelease { get; init; }
    public required string BehaviourDevelopment { get; init; }
    public required string Reports { get; init; }

    /// <summary>The host that takes event texts over UDP.</summary>
    public required string Events { get; init; }
    public required int EventPort { get; init; }

    /// <summary>The game server's host on a developer's own machine.</summary>
    public required string Debug { get; init; }
}
