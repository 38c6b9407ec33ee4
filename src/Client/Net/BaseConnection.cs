namespace Client.Net;

/// <summary>A channel to a server. Main thread only.</summary>
abstract class BaseConnection(EConnType type, int id)
{
    public EConnType Type { get; } = type;
    public int Id { get; } = id;

    // Of the last connect.
    public string? Host { get; protected set; }
    public int Port { get; protected set; }
    public string? IPAddr { get; set; }

    /// <summary>Milliseconds for each address of the host.</summary>
    public int ConnectTimeOut { get; set; } = 5000;

    // Bytes.
    public int ReceiveBufferSize { get; set; } = 1_048_576;
    public int SendBufferSize { get; set; } = 1_048_576;

    // Milliseconds, 0 for none.
    public int ReceiveTimeout { get; set; }
    public int SendTimeout { get; set; }

    public T? As<T>() where T : BaseConnection => this as T;

    public abstract bool IsConnected();

    /// <summary>False when there is nothing to do. Whether it worked is told later.</summary>
    public abstract bool Connect(string? host, int port);
    public abstract void Disconnect();

    /// <summary>True when the packet will be sent; the connection then owns it.</summary>
    public abstract bool Send(NetPacket? packet);

    /// <summary>An empty packet to fill and send.</summary>
    public abstract NetPacket? NewPacket();

    /// <summary>Once a frame: hands over what has happened.</summary>
    public abstract void Update();
}
