using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Client.Net;
using Client.Net.Connections;
using Engine.Devices;
using Testing;
using Xunit;

namespace Client.Tests.Net;

public sealed class ConnectionTests : NetTest
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly TCPConnection _connection = new(7);
    readonly List<string> _events = [];
    Socket? _peer;

    public ConnectionTests()
    {
        _listener.Start();
        _connection.onConnected = _ => _events.Add("connected");
        _connection.onDisconnected = _ => _events.Add("disconnected");
        _connection.onReceived = (_, packet) => _events.Add($"{packet.DataLength}:{packet.DataBuffer[17]}");
    }

    int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public override void Dispose()
    {
        _connection.Disconnect();
        _peer?.Dispose();
        _listener.Dispose();
        base.Dispose();
    }

    void Connect()
    {
        Assert.True(_connection.Connect("127.0.0.1", Port));
        _peer = _listener.AcceptSocket();
        WaitFor("connected");
    }

    void WaitFor(params string[] events)
    {
        SpinWait.SpinUntil(() =>
        {
            _connection.Update();
            return _events.Count >= events.Length;
        }, TimeSpan.FromSeconds(10));
        Assert.Equal(events, _events);
        _events.Clear();
    }

    static byte[] Frame(int length, byte mark)
    {
        var frame = new byte[Math.Max(length, 18)];
        BinaryPrimitives.WriteInt32BigEndian(frame, length);
        frame[17] = mark;
        return frame;
    }

    [Fact]
    public void The_stream_is_cut_into_frames()
    {
        Connect();
        foreach (var piece in Frame(50, 1).Chunk(7)) _peer!.Send(piece);
        _peer!.Send([.. Frame(18, 2), .. Frame(70_000, 3), .. Frame(19, 4)]);
        _peer.Send(Frame(1_048_576, 5));
        WaitFor("50:1", "18:2", "70000:3", "19:4", "1048576:5");
    }

    [Fact]
    public void What_came_before_a_loss_arrives_before_the_notice()
    {
        Connect();
        for (byte i = 0; i < 7; i++) _peer!.Send(Frame(18, i));
        _peer!.Shutdown(SocketShutdown.Both);
        SpinWait.SpinUntil(() => !_connection.IsConnected(), TimeSpan.FromSeconds(10));
        WaitFor("18:0", "18:1", "18:2", "18:3", "18:4");
        WaitFor("18:5", "18:6");
        WaitFor("disconnected");
    }

    [Fact]
    public void A_flood_waits_in_the_network()
    {
        Connect();
        var flood = new Thread(() =>
        {
            for (var i = 0; i < 100; i++) _peer!.Send(Frame(1_000_000, 1));
        });
        flood.Start();
        Assert.False(flood.Join(500));
        WaitFor([.. Enumerable.Repeat("1000000:1", 100)]);
    }

    [Theory]
    [InlineData(17)]
    [InlineData(1_048_577)]
    [InlineData(-1)]
    public void An_impossible_length_ends_the_connection(int length)
    {
        Expect("RecvData error");
        Connect();
        _peer!.Send(Frame(length, 1)[..18]);
        WaitFor("disconnected");
        Assert.False(_connection.IsConnected());
    }

    [Fact]
    public void What_is_sent_arrives_in_order()
    {
        Connect();
        foreach (var length in new[] { 1, 300_000, 2 })
        {
            var packet = _connection.NewPacket();
            packet.WriteInt32(length);
            packet.WriteBytes(new byte[length]);
            Assert.True(_connection.Send(packet));
        }
        var received = new byte[300_015];
        new NetworkStream(_peer!).ReadExactly(received);
        Assert.Equal((1, 300_000, 2), (received[3], BinaryPrimitives.ReadInt32BigEndian(received.AsSpan(5)), received[300_012]));
        Assert.False(_connection.Send(_connection.NewPacket()));
        Assert.Equal((_connection, null), (_connection.As<TCPConnection>(), _connection.As<UDPConnection>()));
    }

    [Fact]
    public void Another_network_ends_the_connection()
    {
        Network.Reachability = Reachability.Local;
        Connect();
        _connection.Update();
        PutServerElsewhere();
        Network.Reachability = Reachability.Carrier;
        WaitFor("disconnected");
        _connection.Update();
        Assert.Empty(_events);
    }

    [Fact]
    public void Nothing_of_an_old_connection_arrives()
    {
        for (var i = 0; i < 200; i++)
        {
            Assert.True(_connection.Connect("127.0.0.1", Port));
            Assert.False(_connection.Connect("127.0.0.1", Port));
            if (i % 3 == 0) _listener.AcceptSocket().Dispose();
            if (i % 2 == 0) _connection.Update();
            _events.Clear();
            _connection.Disconnect();
        }
        _connection.Update();
        Assert.Empty(_events);
        while (_listener.Pending()) _listener.AcceptSocket().Dispose();
        Connect();
    }

    [Fact]
    public void A_refused_address_hides_no_other()
    {
        // "localhost" also resolves to an IPv6 address, where nothing listens.
        Assert.True(_connection.Connect("localhost", Port));
        WaitFor("connected");
        _connection.Connect("127.0.0.1", 1);
        WaitFor("disconnected");
    }

    [Fact]
    public void Numbers_and_texts_come_back()
    {
        Expect("read int16 failed : ou of range");
        Expect("read string failed : ou of range");
        var packet = new NetPacket();
        packet.WriteUInt16(0xfffe);
        packet.WriteInt32(-5);
        packet.WriteByte(9);
        packet.WriteString("é城");
        Assert.Equal("FF FE FF FF FF FB 09 C3 A9 E5 9F 8E ", packet.ToString());
        Assert.Equal((0xfffe, -5, 9, "é城", 0, null),
            (packet.ReadUInt16(), packet.ReadInt32(), packet.ReadByte(), packet.ReadString(5), packet.ReadInt16(), packet.ReadString(1)));
    }

    [Fact]
    public void Indexes_move_within_the_packet_and_a_gap_holds_no_old_bytes()
    {
        Expect("set WriteIndex failed");
        Expect("set ReadIndex failed");
        Expect("read bytes failed");
        var packet = new NetPacket();
        packet.WriteString("old bytes");
        packet.Reset();
        packet.writeIndex = 4;
        packet.WriteUInt32(0xfffffffe);
        packet.writeIndex = 0;
        packet.WriteInt16(-3);
        Assert.Equal("FF FD 00 00 FF FF FF FE ", packet.ToString());
        packet.writeIndex = 8193;
        packet.readIndex = 6;
        packet.readIndex = 9;
        Assert.Equal((2, 6), (packet.writeIndex, packet.readIndex));
        Assert.Equal([0, 0, 0], packet.ReadBytes(new byte[3], 0, 3));
        Assert.Equal([0, 0xff, 0xfe], packet.ReadBytes(new byte[3], 1, 2));
    }

    [Fact]
    public void A_wait_may_set_the_next_one_or_cancel_all()
    {
        var client = new NetClient();
        var ticks = 0;
        void Tick()
        {
            if (++ticks < 100) client.WaitTime(1, Tick, "");
        }
        int After(double seconds)
        {
            Headless.Frame(seconds);
            client.Update();
            return ticks;
        }
        client.WaitTime(1, () => ticks = -1, "tag");
        client.WaitTime(1, Tick, "tag");
        Assert.Equal([0, 1, 2, 2], [After(0.6), After(0.6), After(5), After(0.6)]);

        client.WaitUntil(0, () =>
        {
            client.DisconnectAll();
            return true;
        }, () => ticks = -1, "");
        Assert.Equal([2, 2], [After(0.1), After(5)]);
    }
}
