namespace Client.Net;

/// What a socket has to tell the main thread. None: nothing new.
enum StatusCode
{
    none,
    connecting,
    connectSuccess,
    connectFailed,
    disconnected,
}
