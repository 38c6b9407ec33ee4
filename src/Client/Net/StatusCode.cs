namespace Client.Net;

/// <summary>The socket state that the main thread polls. "none" means that there is nothing new.</summary>
enum StatusCode
{
    none,
    connecting,
    connectSuccess,
    connectFailed,
    disconnected,
}
