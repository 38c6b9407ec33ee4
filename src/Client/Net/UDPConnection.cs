namespace Client.Net;

sealed class UDPConnection(int id) : IdleConnection(EConnType.UDP, id);
