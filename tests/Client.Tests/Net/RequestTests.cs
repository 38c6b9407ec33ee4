using Client.App;
using Client.Data;
using Client.Net;
using Xunit;

namespace Client.Tests.Net;

public class RequestTests : NetTest
{
    [Fact]
    public void Hosts_and_commands_choose_the_service()
    {
        (string Host, string Command, int User, int Type, bool Socket)[] rows =
        [
            (Const.s_server_url, "login_get", 0, 2009, true), (Const.s_server_url, "login_get", 7, 2003, true),
            (Const.s_server_url, "heart_beat", 7, 2001, true),
            (Const.s_server_url, "register", 7, 34079, true), (Const.m_rank_url, "x", 7, 2012, true),
            (Const.s_chat_url, "x", 7, 2021, true),
            (Const.s_static_url, "x", 7, 2005, true), ("elsewhere", "heart_beat", 7, 2003, false),
        ];
        foreach (var (host, command, user, type, socket) in rows)
        {
            BinDatabase.UserId = user;
            var request = new NetReq(host, command, 0);
            Assert.Equal((type, socket), (request.m_service_type, request.m_is_socket));
        }
    }

    [Fact]
    public void Callbacks_may_change_the_result()
    {
        var called = "";
        void Finish(int code, Action<NetReq> success)
        {
            var request = new NetReq("a", 2003, 0) { m_err_code = code };
            request.m_suc_callback = r =>
            {
                called += " success";
                success(r);
            };
            request.m_fail_callback = _ => called += " fail";
            request.isDone = true;
        }
        Finish(0, _ => { });
        Finish(5, _ => { });
        Finish(0, r => r.m_err_code = 3);
        Finish(0, r =>
        {
            r.m_err_code = 3;
            r.isDone = false;
        });
        Expect("m_suc_callback");
        Finish(0, _ => throw new InvalidOperationException());
        Assert.Equal(" success fail success fail success success", called);
    }

    [Fact]
    public void The_queue_keeps_its_limits()
    {
        int Sending() => NetReqQueue.SendingList.Count;
        void Add(int count, bool low)
        {
            for (var i = 0; i < count; i++)
                Assert.True(NetReqQueue.TryAddWaitingRequest(new NetReq(low ? "low" : "ordinary", 2003, 0), low));
            NetReqQueue.CheckWaitingList();
        }
        NetReqQueue.GetAndClearMaxCount();
        Add(14, low: false);
        Add(2, low: true);
        Assert.Equal(15, Sending());             // the second low-priority request waits
        Add(6, low: false);
        Assert.Equal((20, 6, 2), (Sending(), NetReqQueue.GetAndClearMaxCount() - 8, NetReqQueue.GetAndClearMaxCount()));
        NetReqQueue.RemoveSendRequest(NetReqQueue.SendingList.First!.Value.m_seq_num);
        NetReqQueue.CheckWaitingList();
        Assert.Equal("ordinary", NetReqQueue.SendingList.Last!.Value.m_command);
        NetReqQueue.ClearRequestsByCommand("ordinary");
        NetReqQueue.CheckWaitingList();
        Assert.Equal(2, Sending());
    }

    [Fact]
    public void A_locked_queue_can_be_used_from_other_threads()
    {
        NetReqQueue.needNetReqQueueLock = true;
        try
        {
            var requests = Enumerable.Range(0, 4000).Select(_ => new NetReq("a", 2003, 0)).ToArray();
            Parallel.ForEach(requests, request =>
            {
                NetReqQueue.TryAddWaitingRequest(request, false);
                NetReqQueue.CheckWaitingList();
                NetReqQueue.RemoveSendRequest(request.m_seq_num);
            });
            NetReqQueue.CheckWaitingList();
            foreach (var request in requests)
            {
                NetReqQueue.RemoveSendRequest(request.m_seq_num);
                NetReqQueue.CheckWaitingList();
            }
            Assert.False(NetReqQueue.HaveWaitRequest());
        }
        finally
        {
            NetReqQueue.needNetReqQueueLock = false;
        }
    }
}
