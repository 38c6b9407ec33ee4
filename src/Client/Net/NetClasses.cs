using Client.Net.Connections;
using Client.Net.Older;
using client_netio_protocol;
using Engine.Lua;
using Protocol.Frames;
using ZV.NetSelection;

namespace Client.Net;

/// <summary>The request, connection and response classes that scripts can use.</summary>
[LuaClasses(typeof(NetReq), typeof(NetReq.TableDataNode), typeof(NetSocketProtocol), typeof(NetSocketHeartbeat), typeof(PackageType),
    typeof(REQUEST_TYPE))]
[LuaClasses(typeof(NetClient), typeof(BaseConnection), typeof(TCPConnection), typeof(UDPConnection), typeof(KCPConnection),
    typeof(NetPacket), typeof(EConnType))]
[LuaClasses(typeof(NetSocket), typeof(SocketStatus), typeof(Package))]
[LuaClasses(typeof(ClientResponse), typeof(TableDomData), typeof(RspModuleInfo), typeof(DomDataType), Under = "client_netio_protocol")]
[LuaClasses(typeof(NetSelectionMgr), typeof(NetSelectionResultObj), typeof(NetSelectionResult), Under = "ZV.NetSelection")]
[LuaClasses(typeof(NetSelectionConfig), typeof(NetSelectionConfig.NetDomainInfo), Under = "ZV.NetSelection")]
static partial class NetClasses;
