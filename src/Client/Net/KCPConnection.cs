namespace Client.Net;

sealed class KCPConnection(int id) : IdleConnection(EConnType.KCP, id);
