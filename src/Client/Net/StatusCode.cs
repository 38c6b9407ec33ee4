namespace Client.Net;

/// <summary>What a socket has to tell the main thread. None: nothing new.</summary>
enum StatusCode
{
    none,
    connecting,
    connectSuccess,
    connectFailed,
    disconnected,
}
