namespace Client.Net.Connections;

/// <summary>A channel to a server. Main thread only.</summary>
abstract class BaseConnection(EConnType type, int id)
{
    public EConnType Type { get; } = type;
    public int Id { get; } = id;

    // The host of the last Connect call.
    public string? Host { get; protected set; }
    public int Port { get; protected set; }
    public string? IPAddr { get; set; }

    /// <summary>The connect timeout for each address of the host, in milliseconds.</summary>
    public int ConnectTimeOut { get; set; } = 5000;

    // The socket's buffer sizes, in bytes.
    public int ReceiveBufferSize { get; set; } = 1_048_576;
    public int SendBufferSize { get; set; } = 1_048_576;

    // The socket's timeouts in milliseconds; 0 means no timeout.
    public int ReceiveTimeout { get; set; }
    public int SendTimeout { get; set; }

    public T? As<T>() where T : BaseConnection => this as T;

    public abstract bool IsConnected();

    /// <summary>Starts connecting; a callback reports the outcome later. Returns false if no attempt was started.</summary>
    public abstract bool Connect(string? host, int port);
    public abstract void Disconnect();

    /// <summary>Queues the packet. If it returns true, the connection owns the packet from then on.</summary>
    public abstract bool Send(NetPacket? packet);

    /// <summary>An empty packet to fill and send.</summary>
    public abstract NetPacket? NewPacket();

    /// <summary>Called once a frame to raise the callbacks for what has happened since the last call.</summary>
    public abstract void Update();
}
