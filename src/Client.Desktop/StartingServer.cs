namespace Client.Desktop;

/// <summary>A server that starts while the window opens.</summary>
/// <param name="Addresses">Ends with null if the server can't start. Whoever has started it then tells the player why.</param>
/// <param name="Prepared">Tells how much of the content the server has made, from 0 to 1. The window asks while it waits.</param>
sealed record StartingServer(Task<ServerAddresses?> Addresses, Func<float> Prepared);

/// <summary>Where the client finds its servers and assets. Null stands for what the configuration says.</summary>
/// <param name="Game">In the form HOST:PORT.</param>
/// <param name="Web">In the form http://HOST:PORT.</param>
/// <param name="EventPort">The UDP port of the event collector.</param>
/// <param name="ShippedFolder">Holds the copies of assets that come with the client, in place of the streaming assets.</param>
sealed record ServerAddresses(string? Game, string? Web, int? EventPort, string? ShippedFolder = null);
