using Client.Data;
using Client.Net;
using client_netio_protocol;
using Protocol.Frames;
using Xunit;

namespace Client.Tests.Net;

public class PackageTests : NetTest
{
    static ClientRequest Send(string command, string param = "")
    {
        var request = new NetReq(command, (int)PackageType.CLIENT__COMMAND_REQ, 0);
        request.AddJsonParam(param);
        return Package.GetTemporary(request).m_request!;
    }

    /// <summary>Describes how both headers were sent: "whole", "same" for an empty text, or the changes, each with its version.</summary>
    static string Headers(ClientRequest request)
    {
        return Tell(request.common_header_inc_flag, request.common_header_version, request.common_header) + " "
            + Tell(request.extra_info_inc_flag, request.extra_info_version, request.extra_info);

        static string Tell(int flag, int version, string text)
        {
            var kind = flag switch
            {
                0 => "whole",
                _ when text == "" => "same",
                _ => text,
            };
            return $"{kind} v{version}";
        }
    }

    [Fact]
    public void Headers_go_out_whole_once_and_then_as_changes()
    {
        string Next(string command, Action? before = null)
        {
            before?.Invoke();
            return Headers(Send(command));
        }
        (string Headers, string Command, Action? Before)[] rows =
        [
            ("whole v1 whole v2", "init", null),
            ("whole v2 whole v3", "player_info", () => BinDatabase.UserId = 7),
            ("same v2 same v3", "player_info", null),
            ("""{"login_flag":"x"} v3 {"a":1} v4""", "player_info", () =>
            {
                UtilUserData.SetLoginFlag("x");
                UtilUserData.ExtraInfo = """{"a":1}""";
            }),
            ("whole v4 same v4", "player_info", Package.SetSendFullCommonHeader),
            ("same v4 whole v5", "player_info", Package.SetSendFullExtraInfo),
            ("whole v5 whole v6", "player_info", () => BinDatabase.UserId = 8),
            ("whole v6 whole v7", "login_get", null),
            ("same v6 same v7", "player_info", null),
        ];
        foreach (var (headers, command, before) in rows) Assert.Equal(headers, Next(command, before));

        // A package for another server has them whole, and changes nothing here.
        Assert.Equal("whole v1 whole v1", Headers(new Package(new NetReq("player_info", 2003, 0)).m_request!));
        Assert.Equal("same v6 same v7", Next("player_info"));
    }

    [Fact]
    public void A_request_carries_its_command_and_parameters()
    {
        BinDatabase.UserId = 7;
        var request = Send("build", """{"id":3}""");
        var data = Assert.Single(request.request_list);
        Assert.Equal((7u, request.seq, 2003, """{"cmd":"build","param":{"id":3}}"""), (request.uid, data.seq, data.service_type, data.request));
        Assert.Equal("""{"cmd":"build","param":{}}""", Send("build").request_list[0].request);
        Assert.Equal(request.seq, Assert.Single(request.request_list).seq);
    }

    [Fact]
    public void Requests_name_the_tables_that_the_client_holds()
    {
        BinDatabase.UserId = 7;
        BinDatabase.SetUseMd5Filter(true);
        try
        {
            BinDatabase.AddMd5FilterTable("a");
            foreach (var name in new[] { "a", "b", "c" })
            {
                BinDatabase.AddTableToRequestMap(name, "list");
                if (name != "c") BinDatabase.AddTable(name, 0, [1], 1, 1, [5, 6]);
            }
            string Sent() => string.Join(' ', Send("list").request_list[0].table_info_list.Select(t => t.table_name));
            Assert.Equal("a", Sent());
            BinDatabase.AddMd5FilterCmd("list");
            Assert.Equal("a b", Sent());
        }
        finally
        {
            BinDatabase.SetUseMd5Filter(false);
        }
        Assert.Empty(Send("list").request_list[0].table_info_list);
    }

    [Fact]
    public void Logs_show_no_secrets()
    {
        using var lines = new LogLines();
        UtilUserData.SetLoginFlag("""{"token":"s3cret"}""");
        var request = Send("init", """{"passwd":"s3cret","note":"{\"password\":\"s3cret\\\"}s3cret\",\"n\":1,\"passwd\": \"s3cret\"}","old_password":"s3cret","new_passwd":-53333,"last":2}""");
        Assert.Contains("s3cret", request.common_header + request.request_list[0].request, StringComparison.Ordinal);
        var log = string.Join('\n', lines.Texts);
        Assert.DoesNotContain("s3cret", log, StringComparison.Ordinal);
        Assert.DoesNotContain("53333", log, StringComparison.Ordinal);
        Assert.Contains("""\"n\":1""", log, StringComparison.Ordinal);
        Assert.Contains("""***","last":2""", log, StringComparison.Ordinal);
    }

    [Fact]
    public void Digests_that_the_server_left_out_are_computed()
    {
        BinDatabase.SetUseMd5Filter(true);
        var answer = new ClientResponse
        {
            table_dom_data = { new() { table_name = "a", dom_data = "abc"u8.ToArray() }, new() { table_name = "b", table_key = [7] } }
        };
        var tables = PackageProtocol.decode(AnswerFrame.Write(false, answer))!.m_response_list![0].table_dom_data;
        Assert.Equal(["900150983CD24FB0D6963F7D28E17F72", "07"], tables.Select(table => Convert.ToHexString(table.table_key)));
    }
}
