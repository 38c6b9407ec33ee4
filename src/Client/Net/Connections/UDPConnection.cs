namespace Client.Net.Connections;

sealed class UDPConnection(int id) : IdleConnection(EConnType.UDP, id);
