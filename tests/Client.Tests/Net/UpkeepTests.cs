using Client.Data;
using Client.Net;
using Engine.Devices;
using Xunit;

namespace Client.Tests.Net;

public class UpkeepTests : ServerTest
{
    int HeartBeats => Server.Received.Count(r => r.request_list[0].cmd == "heart_beat");

    [Fact]
    public void Heartbeats_go_out_every_40_seconds_and_after_a_reconnect()
    {
        Connect();
        Ask("a");
        WaitFor("a");
        NetSocketProtocol.HeartBeatStart();
        Frame(50);
        Assert.Equal(0, HeartBeats);             // not logged in
        UtilUserData.LoginTime = 1;
        UtilUserData.SetLoginFlag("x");
        NetSocketProtocol.HeartBeatStart();
        WaitFor(() => HeartBeats == 1);
        WaitFor(() => NetReqQueue.SendingList.Count == 0);
        Frame(39.9);
        Frame(0);
        Assert.Empty(NetReqQueue.SendingList);
        Frame(0.2);
        WaitFor(() => HeartBeats == 2);
        WaitFor(() => NetReqQueue.SendingList.Count == 0);
        Server.Restart();
        WaitFor(() => Status == "3");
        Frame(0.25);
        WaitFor(() => HeartBeats == 3);
    }

    [Theory]
    [InlineData(Reachability.Carrier, 0.1, 0.15)]
    [InlineData(Reachability.None, 2.9, 0.25)]
    public void A_reconnect_waits_for_a_network(Reachability now, double tooEarly, double more)
    {
        Connect();
        Frame(0);
        Network.Reachability = now;
        WaitFor(() => Status == "3");
        for (double waited = 0; waited < tooEarly; waited += 0.1) Frame(0.1);
        Assert.Equal("3", Status);
        Assert.False(NetSocketProtocol.IsConnected());
        Frame(more);
        WaitFor(() => Status == "2");
    }

    [Fact]
    public void The_client_tries_until_it_gets_in()
    {
        Allow("a request timeout");
        Server.AddFault("refuse * 2");
        NetSocketProtocol.Connect(false, "127.0.0.1", Server.Port);
        Ask("a");
        WaitFor("a!10000");
        Ask("a");
        Frame(0.25);
        WaitFor("a!10000");
        Ask("a");
        Frame(0.25);
        WaitFor("a");
    }

    [Fact]
    public void A_disconnect_lasts_until_a_request_is_overdue()
    {
        Expect("a request timeout");
        Connect();
        NetSocketProtocol.Disconnect();
        Frame(10);
        Ask("a");
        Frame(14);
        Assert.False(NetSocketProtocol.IsConnected());
        Frame(1.1);
        WaitFor("a!10000");
        Frame(0.25);
        WaitFor(() => Status == "2");
    }

    [Fact]
    public void A_request_that_is_taken_back_keeps_no_place()
    {
        var request = Ask("a");
        Ask("b");
        Assert.Same(request, NetSocketProtocol.PopWaitRequestByCommand("a"));
        Assert.True(NetSocketProtocol.HasRequestFinish(request.m_seq_num));
        NetSocketProtocol.RemoveRequest(Ask("a").m_seq_num);
        WaitFor("a!10000");
        Connect();
        WaitFor("b");
        Assert.Empty(NetReqQueue.SendingList);
        Assert.Single(Server.Received);
    }

    [Fact]
    public void An_early_answer_waits()
    {
        Connect();
        Ask("a").m_wait_time = 2;
        Ask("b");
        WaitFor("b");
        Frame(1.9);
        Assert.Empty(Finished);
        Frame(0.2);
        WaitFor("a");
    }

    [Fact]
    public void Idle_frames_cost_no_memory()
    {
        Connect();
        Answers("slow");
        Server.AddFault("silent slow");
        Ask("slow").m_time_out = 1e6;
        WaitFor(() => Server.Received.Length == 1);
        void Run()
        {
            for (int i = 0; i < 100; i++) NetSocketProtocol.OnUpdate();
        }
        Run();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
