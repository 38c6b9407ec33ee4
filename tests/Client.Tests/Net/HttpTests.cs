/*
 * Runs the client's HTTP code against the sample server's web side on a real socket. The
 * constructor starts that side, points the address look-up at it and empties the user's address,
 * since both are static and outlast a test. Faults added to Server make chosen paths stall or
 * answer with a status. The tests pass time with Frame, Frames and WaitFor, and record what
 * reaches the callbacks.
 */
using System.Collections;
using Client.Data;
using Client.Net;
using Client.Net.Http;
using DevServer.Web;
using Engine.Objects;
using Engine.Routines;
using Engine.Web;
using Microsoft.AspNetCore.Builder;
using Xunit;

namespace Client.Tests.Net;

/// <summary>The client against the server's HTTP side, over a real socket.</summary>
public sealed class HttpTests : ServerTest
{
    /// <summary>
    /// Adds nothing of its own; it is there because a routine has to be started on a behaviour.
    /// </summary>
    sealed class Runner : Behaviour;

    readonly WebApplication _web;
    readonly string _address;

    public HttpTests()
    {
        // In a constructor, the compiler assumes that the lazily created Server may be null.
        _web = WebServer.Start(0, Server!.Faults);
        // The port is chosen by the system, so the address is known only after the start.
        _address = _web.Urls.First();
        NetHttp.s_ip_url = _address + "/get_ip";
        UtilUserData.ip = "";
    }

    public override void Dispose()
    {
        // The web side uses the faults of Server, so it is stopped before the base class cleans
        // up.
        _web.DisposeAsync().AsTask().Wait();
        base.Dispose();
    }

    static Routine Run(IEnumerator steps) => new SceneObject("runner").Add<Runner>().StartRoutine(steps);

    [Theory]
    [InlineData("stall others", "127.0.0.1")]
    [InlineData("status=500 get_ip", "")]
    [InlineData("stall get_ip", "")]
    public void A_look_up_ends_whatever_the_server_does(string fault, string address)
    {
        Server.AddFault(fault);
        var lookUp = Run(NetHttp.SendUrlReq());
        // Only the stalled look-up needs time to pass: six frames of one second reach the cost of
        // 6 in the expected message. In the first row the fault names another path, so the look-up
        // succeeds.
        if (fault == "stall get_ip")
        {
            Expect(" request get url time out, cost: 6");
            Expect("/get_ip , err=  , time_out= True");
            Frames(6, 1);
        }
        WaitFor(() => lookUp.IsDone);
        Assert.Equal(address, UtilUserData.ip);
    }

    [Fact]
    public void The_address_is_looked_up_every_five_minutes()
    {
        NetHttp.Init();
        for (var i = 0; i < 2; i++)
        {
            WaitFor(() => UtilUserData.ip == "127.0.0.1");
            UtilUserData.ip = "";
            // 902 frames of a third of a second make about 300.7 seconds, just over five minutes.
            // The address was emptied before, so only a new look-up can fill it in the next round.
            Frames(902, 1.0 / 3);
        }
    }

    [Theory]
    [InlineData("/blocks", "0   a b d")]
    [InlineData("/get_ip", "-3 HEADER_NULL  ", "parse http data error:HEADER_NULL")]
    [InlineData("/echo", "10000  late ", "async request time out, cost: 16", "/echo , err=  , time_out= True")]
    [InlineData("", "10000 request url empty.  ", "[Net error]: request_url null or empty")]
    [InlineData(null, "10000 The address isn't one of HTTP  ", "\"passwd\":\"***\"")]
    public void A_package_comes_back_whatever_the_server_does(string? path, string result, params string[] errors)
    {
        foreach (var error in errors) Expect(error);
        Server.AddFault("stall echo");
        var request = new NetReq();
        request.AddJsonParam("""{"passwd":"secret"}""");
        var package = new HttpPackage(request);
        // A null path leaves the package without a URL of the test's, and an empty one sets it to
        // nothing; the two must give different errors. In the null row, the expected log line also
        // shows the password masked.
        if (path != null) package.m_url = path == "" ? "" : _address + path;

        string? heard = null;
        // Joins code, error, "late" and table names with spaces, so empty parts leave gaps: "0   a
        // b d" has neither an error nor a timeout.
        NetHttp.SetPackageReceiveCallback((number, p) =>
            heard =
                $"{p.m_ret_code} {p.m_error} {(p.m_is_time_out ? "late" : "")} "
                    + $"{string.Join(' ', p.m_data_list.Select(t => t.m_table_name))}");
        NetHttp.Init();
        WaitFor(() => UtilUserData.ip != "");
        NetHttp.AddPackage(package);
        // Twenty seconds pass the 16 after which the stalled package is expected to give up.
        if (path == "/echo") Frames(20, 1);
        WaitFor(() => heard != null);
        Assert.Equal(result, heard);
    }

    /// <summary>
    /// The fault with * strikes /echo but spares /faults, or it could never be lifted. Posting an
    /// empty text there removes it.
    /// </summary>
    [Fact]
    public void A_fault_of_every_address_can_be_taken_back()
    {
        NetHttp.Init();
        var statuses = new List<int>();
        foreach (var (path, text) in new[] { ("/faults", "status=500 *"), ("/echo", ""), ("/faults", ""), ("/echo", "") })
        {
            // Waiting for each answer before the next post keeps the statuses in the order of the
            // requests.
            var sent = statuses.Count + 1;
            NetHttp.AsyncPostRequest(_address + path, text, (status, _) => statuses.Add(status), 10);
            WaitFor(() => statuses.Count == sent);
        }
        Assert.Equal([200, 500, 200, 200], statuses);
    }

    [Fact]
    public void A_post_calls_back_with_the_answer_or_without()
    {
        NetHttp.Init();
        var answers = new List<string>();
        NetHttp.AsyncPostRequest(_address + "/echo", """{"a":"ü"}""", (status, text) => answers.Add($"{status} {text}"), 10);
        WaitFor(() => answers.Count == 1);
        Server.AddFault("stall echo");
        NetHttp.AsyncPostRequest(_address + "/echo", "{}", (status, text) => answers.Add($"{status} {text}"), 1);
        WaitFor(() => answers.Count == 2);
        // The stalled post ends after its limit of 1 and still calls back, with an empty text; its
        // status is 200 all the same, so only the text tells the two apart.
        Assert.Equal(["""200 {"a":"ü"}""", "200 "], answers);
    }

    [Fact]
    public void Clearing_ends_posts_and_drops_waiting_packages()
    {
        NetHttp.Init();
        var heard = new List<string>();
        NetHttp.SetPackageReceiveCallback((number, _) => heard.Add($"{number}"));
        void Add(int number) => NetHttp.AddPackage(new HttpPackage(new NetReq { m_seq_num = number }) { m_url = _address + "/blocks" });
        Server.AddFault("stall echo");
        NetHttp.AsyncPostRequest(_address + "/echo", "{}", (_, _) => heard.Add("post"), 0);
        Add(1);
        // Must end the open post without its callback and drop package 1. Package 2, added
        // afterwards, shows that the queue still works.
        NetHttp.ClearPackage();
        Add(2);
        NetHttp.RemovePackage(2);                // cancels nothing
        WaitFor(() => heard.Count > 0 && !WebRequest.AnyIsOpen);
        // One more frame gives a callback that shouldn't come the chance to show itself.
        Frame(0);
        Assert.Equal(["2"], heard);
    }
}
