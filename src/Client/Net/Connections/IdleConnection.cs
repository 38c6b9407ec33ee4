namespace Client.Net.Connections;

/// <summary>Base of the connection types that servers don't support. It never connects.</summary>
abstract class IdleConnection(EConnType type, int id) : BaseConnection(type, id)
{
    public override bool IsConnected() => false;
    public override bool Connect(string? host, int port) => false;
    public override void Disconnect() { }
    public override bool Send(NetPacket? packet) => false;
    public override NetPacket? NewPacket() => null;
    public override void Update() { }
}
