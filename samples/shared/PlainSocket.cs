/*
 * Sends one encoded request over a shared TCP connection, blocks until the whole answer has
 * arrived, and files its tables in BinDatabase. The connection opens at the first exchange and
 * serves later ones until Close drops it.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using Client.Data;
using Client.Net;

namespace Samples;

/// <summary>One request and its answer, without the request layer. Holds the frame up meanwhile.</summary>
static class PlainSocket
{
    static TcpClient? s_client;

    /// <summary>The next exchange opens another one.</summary>
    public static void Close()
    {
        s_client?.Dispose();
        // Without this, the next exchange would reuse the disposed client.
        s_client = null;
    }

    public static void Exchange(NetReq request, string host, int port)
    {
        s_client ??= new TcpClient(host, port) { ReceiveTimeout = 30_000 };
        var stream = s_client.GetStream();
        stream.Write(PackageProtocol.encode(Package.GetTemporary(request))!);

        var frame = new byte[1_048_576];
        stream.ReadExactly(frame, 0, 4);
        // The length prefix counts its own four bytes: 100 leaves 96 to read.
        stream.ReadExactly(frame, 4, BinaryPrimitives.ReadInt32BigEndian(frame) - 4);
        foreach (var answer in PackageProtocol.decode(frame)!.m_response_list!)
            foreach (var table in answer.table_dom_data)
                BinDatabase.AddTable(table.table_name, 0, table.dom_data, answer.packet_seq, answer.service_node_type, table.table_key);
    }
}
