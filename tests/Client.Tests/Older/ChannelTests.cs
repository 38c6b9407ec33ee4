using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Client.Net;
using Client.Net.Older;
using Client.Tests.Net;
using client_netio_protocol;
using Protocol.Frames;
using Xunit;

namespace Client.Tests.Older;

/// <summary>The older channel against a bare socket, on a clock that only the test moves.</summary>
public sealed class ChannelTests : NetTest
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly NetSocket _channel = new("[test]", new NetSocketHeartbeat());
    readonly List<string> _heard = [];

    public ChannelTests()
    {
        _listener.Start();
        _channel.SetNetStatusEventCallback(status => _heard.Add($"{(SocketStatus)status}"));
        _channel.SetPackageReceiveCallback((seq, _) => _heard.Add($"{seq}"));
        _channel.Init();
    }

    public override void Dispose()
    {
        _channel.UnInit();
        _listener.Dispose();
        base.Dispose();
    }

    static byte[] Answer(uint seq) => AnswerFrame.Write(false, new ClientResponse { seq = seq });

    Socket Connect()
    {
        _channel.Connect(false, "127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);
        return _listener.AcceptSocket();
    }

    void Hear(string expected)
    {
        SpinWait.SpinUntil(() =>
        {
            _channel.OnUpdate();
            return _heard.Count >= expected.Split(' ').Length;
        }, TimeSpan.FromSeconds(30));
        Assert.Equal(expected, string.Join(' ', _heard));
        _heard.Clear();
    }

    [Fact]
    public void Frames_are_found_wherever_the_stream_is_cut()
    {
        using var peer = Connect();
        Hear("Connecting Connected");
        peer.Send([.. Answer(1), .. Answer(2), .. Answer(3)[..9]]);
        Hear("1 2");
        var damaged = Answer(4);
        damaged[^1] ^= 0xFF;
        peer.Send([.. Answer(3)[9..], .. damaged, .. Answer(5)]);
        Hear("3 5");
    }

    [Theory]
    [InlineData(17)]
    [InlineData(int.MaxValue)]
    public void An_impossible_length_closes_the_channel(int length)
    {
        Expect("RecvData error");
        using var peer = Connect();
        var frame = Answer(1);
        BinaryPrimitives.WriteInt32BigEndian(frame, length);
        peer.Send(frame);
        Hear("Connecting Connected Closed");
    }

    [Fact]
    public void A_package_that_cannot_be_encoded_holds_up_no_other()
    {
        Expect("encode data error");
        Expect("send package thread error");
        using var peer = Connect();
        _channel.AddPackage(1, new Package { m_request = new ClientRequest { request_list = { null! } } });
        _channel.AddPackage(2, new Package(new NetReq("a", (int)PackageType.CLIENT__COMMAND_REQ, 0)));
        Hear("Connecting Connected");
        peer.ReceiveTimeout = 30_000;
        Assert.True(peer.Receive(new byte[4096]) > 0);
    }

    [Fact]
    public void It_reconnects_at_most_every_three_seconds_until_it_is_told_to_stop()
    {
        Connect().Dispose();
        Hear("Connecting Connected Closed");
        Frame(2.9);
        _channel.OnUpdate();
        Assert.False(_listener.Pending());
        _listener.Stop();
        Frame(0.2);
        Hear("Connecting Error");

        _channel.Disconnect();
        Frame(10);
        Hear("Closed");
        _channel.OnUpdate();
        Assert.Empty(_heard);
    }

    [Fact]
    public void Nothing_of_an_old_connection_arrives_and_its_socket_is_closed()
    {
        for (uint round = 0; round < 1000; round++)
        {
            using var old = Connect();
            old.Send(Answer(round));
            _channel.UnInit();
            old.ReceiveTimeout = 30_000;
            old.Receive(new byte[1], SocketFlags.None, out var error);
            Assert.True(error is SocketError.Success or SocketError.ConnectionReset);
        }
        using var peer = Connect();
        peer.Send(Answer(7777));
        Hear("Connecting Connected 7777");
    }

    [Fact]
    public void Each_attempt_takes_the_hosts_next_address()
    {
        IPAddress[] addresses = [IPAddress.Loopback, IPAddress.IPv6Loopback];
        var tried = new List<string>();
        Assert.Equal([.. addresses, .. addresses], Enumerable.Range(0, 4).Select(_ => AsynchronousSocket.Choose(addresses, tried)));
    }

    [Fact]
    public void Only_packages_that_stay_queued_go_to_the_stored_end_point()
    {
        void Add(int seq) => _channel.AddPackage(seq, new Package { m_request = new ClientRequest { seq = (uint)seq } });
        NetSocket.SetConnectHostAndPort("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);
        NetSocket.SetConnectHostAndPort("", 1);
        _channel.SetNetConnectEventCallback(() => _heard.Add("before"));
        _channel.Connect(false, "", 0);
        Assert.False(_channel.IsConnected());
        using var peer = _listener.AcceptSocket();
        Hear("before Connecting Connected");
        Assert.True(_channel.IsConnected());
        Add(1);
        _channel.ClearPackage();
        Add(2);
        Add(3);
        _channel.RemovePackage(2);
        _channel.OnUpdate();
        peer.ReceiveTimeout = 30_000;
        var frame = new byte[RequestFrame.HeaderLength + 6];
        new NetworkStream(peer).ReadExactly(frame);
        Assert.Equal(3u, RequestFrame.Read(frame).seq);
    }
}
