using System.Collections;
using Client.App;
using Client.Data;
using Client.Net;
using Xunit;

namespace Client.Tests.Net;

public class ServerTests : ServerTest
{
    [Fact]
    public void Tables_are_stored_before_the_callback_and_announced_after_it()
    {
        Answers("both", "one", "two");
        Connect();
        MsgManager.AddListener("data:action_one_update", (Hashtable _) => throw new InvalidOperationException());
        Expect("data:action_one_update");
        MsgManager.Passing += Finished.Add;
        Ask("both", _ => Assert.NotNull(BinDatabase.GetTable("two")));
        WaitFor("both data:action_one_update data:action_two_update");
        Assert.Equal((1001, 1), (BinDatabase.UserId, BinDatabase.ServerId));
    }

    [Fact]
    public void Answers_find_their_requests_in_any_order()
    {
        Connect();
        Server.AddFault("late=2 a 1");
        Ask("a");
        Ask("b");
        WaitFor("b");
        ServerClock.Advance(TimeSpan.FromSeconds(2));
        WaitFor("a");
    }

    /// <summary>What comes back: word of how the request has ended, an answer that can't be read, or nothing.</summary>
    public enum Reply
    {
        Word,
        Unreadable,
        Nothing,
    }

    [Theory]
    [InlineData("split a 1", Reply.Word, "a", false, "")]
    [InlineData("code=5 a 1", Reply.Word, "a!5", false, "")]
    [InlineData("code=32010 a 1", Reply.Word, "a!32010", true, "NEED_RECONNECT_ERROR")]
    [InlineData("drop a 1", Reply.Word, "a!10000", true, "Force Time out")]
    [InlineData("badlen a 1", Reply.Word, "a!10000", true, "RecvData error")]
    [InlineData("badsum a 1", Reply.Unreadable, "a!10000", true, "解密数据包失败")]
    [InlineData("silent a 1", Reply.Nothing, "a!10000", true, "a request timeout")]
    public void The_next_request_works_after_a_fault(string fault, Reply reply, string finished, bool reconnects, string error)
    {
        if (error != "") Expect(error);
        if (finished == "a!10000") Allow("a request timeout");
        using var log = new LogLines();
        Connect();
        Server.AddFault(fault);
        Ask("a");
        WaitFor(() => Server.Received.Length == 1);
        if (reply == Reply.Unreadable) WaitFor(() => log.Texts.Exists(text => text.Contains(error, StringComparison.Ordinal)));
        if (reply != Reply.Word) Frame(15.1);          // until the request's time is over
        WaitFor(finished);
        Assert.Equal(!reconnects, NetSocketProtocol.IsConnected());
        Frame(0.25);
        Ask("b");
        WaitFor("b");
    }

    [Fact]
    public void What_a_failed_request_asks_again_gets_its_answer()
    {
        Connect();
        Server.AddFault("drop a 1");
        Ask("a", _ => Ask("a"));
        Ask("b", _ => throw new InvalidOperationException());
        Expect("m_fail_callback");
        Expect("a request timeout");
        Expect("b request timeout");
        WaitFor("a!10000 b!10000");
        Frame(0.25);
        WaitFor("a");
    }

    [Fact]
    public void Unasked_answers_lose_no_table()
    {
        Answers("all", "t0", "t1", "t2", "t3", "t4", "pushed");
        Connect();
        Ask("a");
        WaitFor("a");
        NetSocketProtocol.onDataTableUpdates = names => Finished.AddRange(names);
        NetSocketProtocol.onReceivePushData = Finished.Add;
        for (var i = 0; i < 5; i++) Server.SendUnasked("t" + i);
        WaitFor("t0 t1 t2 t3 t4");
        for (var i = 0; i < 5; i++) Assert.NotNull(BinDatabase.GetTable("t" + i));
        Server.Push("pushed", "t0");
        WaitFor("pushed;t0;");
    }

    [Fact]
    public void Developers_see_which_tables_come()
    {
        Const.IS_RELEASE = false;
        Const.ShowDocId = true;
        Connect();
        Ask("a");
        NetSocketProtocol.SetDebugResponseReceiveCallback(text => Finished.Add(text.Replace('\n', '|')));
        WaitFor(() => Finished.Count == 3);
        Server.Push("a_table");
        WaitFor(() => Finished.Count == 4);
        Assert.Equal(["", "a", "NOTE[game:127.0.0.1:1]RET[0] TYPE[2004]|[TableName]:a_table|",
            "NOTE[game:127.0.0.1:1] RET[0] TYPE[2008]|[TableName]:a_table|"], Finished);
    }

    [Fact]
    public void A_missing_header_is_sent_whole_again()
    {
        Connect();
        foreach (var finished in new[] { "a", "a", "a", "a!32011", "a" })
        {
            if (finished != "a") Server.AddFault("code=32011 a 1");
            Ask("a");
            WaitFor(finished);
        }
        Assert.Equal([0, 0, 1, 1, 0], Server.Received.Select(r => r.common_header_inc_flag));
    }

    [Fact]
    public void A_refresh_asks_for_tables()
    {
        Answers("login_get");
        Connect();
        Ask("a");
        WaitFor("a");
        Server.AskRefresh(all: true);
        WaitFor(() => Server.Received.Length == 2);
        Assert.Contains("svr_push_2015", Server.Received[1].request_list[0].request, StringComparison.Ordinal);
    }

    [Fact]
    public void A_restart_of_the_server_is_noticed()
    {
        var heard = new List<(string, bool)>();
        NetSocketProtocol.SetOnServerRestart((_, key, old, now) => heard.Add((key, now > old)));
        Connect();
        Ask("a");
        WaitFor("a");
        Server.Restart();
        WaitFor(() => Status == "3");
        Frame(0.25);
        Ask("a");
        WaitFor("a");
        Assert.Equal([("dev", true)], heard);
    }

    [Fact]
    public void A_table_that_the_client_holds_is_not_sent_again()
    {
        BinDatabase.SetUseMd5Filter(true);
        BinDatabase.SetMd5FilterCmdList(["a"]);
        Connect();
        foreach (var (command, tables) in new[] { ("a", 1), ("a", 0), ("b", 1), ("b", 1) })
        {
            var request = Ask(command);
            WaitFor(command);
            Assert.Equal(tables, request.m_socket_response_list![0].table_dom_data.Count);
        }

        // Once the client has dropped the table, it comes again.
        BinDatabase.RemoveTableNameListByNodeType(1);
        Assert.Null(BinDatabase.GetTable("a_table"));
        Ask("a");
        WaitFor("a");
        Assert.NotNull(BinDatabase.GetTable("a_table"));
    }
}
