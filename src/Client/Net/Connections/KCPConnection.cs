namespace Client.Net.Connections;

sealed class KCPConnection(int id) : IdleConnection(EConnType.KCP, id);
