/*
 * Builds one answer frame and sends it 500 times over loopback, once to a TCPConnection and once
 * to a plain TcpClient, and compares how long each takes until all the answers are stored. One
 * listener accepts both connections, which stay open for all rounds, so a round must consume
 * exactly the frames it sent. Sending runs as a task while the measuring thread receives and
 * stores.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Benchmarks.Measuring;
using Client.Data;
using Client.Net.Connections;
using client_netio_protocol;
using Protocol.Frames;

namespace Benchmarks.Loading;

/// <summary>500 answers of 100 kB, from the socket to the store of tables.</summary>
static class ConnectionBenchmark
{
    const int Answers = 500;

    public static void Run()
    {
        var data = new byte[100_000];
        new Random(1).NextBytes(data);
        var frame = AnswerFrame.Write(false,
            new ClientResponse { packet_seq = 1, table_dom_data = { new TableDomData { table_name = "table", dom_data = data } } });
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        BinDatabase.UpdateIncTableName(new() { ["others"] = true });

        var stored = 0;
        var connection = new TCPConnection(0) { onReceived = (_, packet) => stored += Store(packet.DataBuffer) };
        connection.Connect("127.0.0.1", port);
        // Accepting here, before the plain client connects, makes this socket the peer of the
        // game's connection.
        using var ours = listener.AcceptSocket();
        using var plain = new TcpClient("127.0.0.1", port);
        using var other = listener.AcceptSocket();

        var buffer = new byte[frame.Length];
        Ratio.Print("500 answers of 100 kB from socket to store, against a plain Receive loop", () =>
        {
            Send(ours, frame);
            // The count restarts each round, and onReceived raises it by what Store returns.
            for (stored = 0; stored < Answers;) connection.Update();
        }, () =>
        {
            Send(other, frame);
            for (var i = 0; i < Answers; i++)
            {
                Fill(plain.Client, buffer, 0, 4);
                // The big-endian number in the first four bytes serves as the end position, so it
                // counts those four bytes too.
                Fill(plain.Client, buffer, 4, BinaryPrimitives.ReadInt32BigEndian(buffer));
                Store(buffer);
            }
        });
        connection.Disconnect();
    }

    /// <summary>
    /// 500 frames of 100 kB are about 50 MB, more than socket buffers usually hold, so sending on
    /// the measuring thread could block before anything is read.
    /// </summary>
    static void Send(Socket socket, byte[] frame) => Task.Run(() =>
    {
        for (var i = 0; i < Answers; i++) socket.Send(frame);
    });

    /// <summary>
    /// Receive may return fewer bytes than asked for, hence the loop up to the end position.
    /// </summary>
    static void Fill(Socket socket, byte[] buffer, int from, int to)
    {
        while (from < to) from += socket.Receive(buffer, from, to - from, SocketFlags.None);
    }

    static int Store(byte[] frame)
    {
        AnswerBenchmark.Store(frame);
        return 1;
    }
}
