namespace Client.Net.Older;

/// <summary>The state of an older channel. Error means that connecting failed; a connection that breaks is Closed.</summary>
enum SocketStatus
{
    Closed,
    Connecting,
    Connected,
    Error,
}
