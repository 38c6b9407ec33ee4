namespace Client.Net;

enum EConnType
{
    TCP = 100,
    UDP = 200,
    KCP = 300,
}
