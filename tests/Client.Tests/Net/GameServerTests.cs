/*
 * Runs a game server on a temporary content folder and talks to it over a real socket, checking
 * its answers, the frames it sends unasked and its log. The constructor makes a folder, a server
 * and a connection for each test; tests then change content with Write or add commands in C#
 * through Commands.Add. Ask frames one request and reads one frame back through Receive, and Table
 * turns the answer's single table into JSON text. Pushed frames come on the same connection, so a
 * test must take them with Receive before it asks again, or the next Ask would mistake them for
 * its answer.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Client.Common.Json;
using client_netio_protocol;
using DevServer;
using DevServer.Game;
using Engine;
using Engine.Web;
using Protocol.Frames;
using Xunit;

namespace Client.Tests.Net;

/// <summary>Tests the sample server on its own, without the client.</summary>
public sealed class GameServerTests : IDisposable
{
    const char ByteOrderMark = '\uFEFF';           // which some editors write
    /// <summary>
    /// Map is relative to the content folder and lacks the ending ".json", which the test adds.
    /// Quarry is written with single quotes, which the test's Json helper turns into double ones.
    /// </summary>
    const string Map = "packages/static_files/1.world", Quarry = "'id':'quarry'";

    readonly string _content = Path.Combine(Path.GetTempPath(), "server-test-" + Guid.NewGuid().ToString("N"));
    /// <summary>
    /// The server adds lines on other threads while the test waits or searches the log, so the
    /// collection must bear both at once.
    /// </summary>
    readonly ConcurrentQueue<string> _log = [];
    readonly GameServer _server;
    readonly TcpClient _client;

    /// <summary>
    /// The content is written first, so that the server finds it when it starts. Port 0 lets the
    /// system choose a free port, which is then read from the server. The receive timeout makes a
    /// missing answer fail the test after 30 seconds instead of blocking it.
    /// </summary>
    public GameServerTests()
    {
        Write("tables/city.json", """{"7":{"lv":1}}""");
        // The mark stands before the command that many tests call, so they would fail too if the
        // server stopped accepting it.
        Write("commands/list.json", ByteOrderMark + """{"tables":["city"]}""");
        _server = GameServer.Start(0, _content, log: _log.Enqueue);
        _client = new TcpClient("127.0.0.1", _server.Port) { ReceiveTimeout = 30_000 };
    }

    /// <summary>
    /// The folder goes last, because the server reads its files for as long as it runs.
    /// </summary>
    public void Dispose()
    {
        _client.Dispose();
        _server.Dispose();
        Directory.Delete(_content, true);
    }

    /// <summary>
    /// Takes a path relative to the test's folder, creates the folders on the way and replaces a
    /// file that exists. The text is written as UTF-8 without a byte order mark, so a test that
    /// wants one puts it into the text.
    /// </summary>
    void Write(string file, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_content, file))!);
        File.WriteAllText(Path.Combine(_content, file), text);
    }

    ClientResponse Ask(string command, string param = "{}", Action<ClientRequest>? change = null) => Ask(_client, command, param, change);

    /// <summary>
    /// Sends a request with a single command and waits for one frame. The param text is pasted into
    /// the JSON as it is, so it must be valid JSON itself. The change runs after the defaults are
    /// set and before the request is framed, so it can replace any field or add further commands.
    /// </summary>
    static ClientResponse Ask(TcpClient client, string command, string param, Action<ClientRequest>? change = null)
    {
        var request = new ClientRequest
        {
            did = "device",
            common_header = """{"pid":5}""",
            extra_info = "{}",
            request_list = { new RequestData { service_type = 2003, cmd = command, seq = 9, request = $$"""{"cmd":"{{command}}","param":{{param}}}""" } },
        };
        change?.Invoke(request);
        client.GetStream().Write(RequestFrame.Write(request, 1));
        return Receive(client);
    }

    /// <summary>
    /// The first four bytes hold the frame's length, highest byte first, and count themselves: a
    /// length of 100 leaves 96 bytes to read. A frame longer than the array makes ReadExactly
    /// throw, and one with no answer or several fails the assertion.
    /// </summary>
    static ClientResponse Receive(TcpClient client)
    {
        var stream = client.GetStream();
        var frame = new byte[1_048_576];
        stream.ReadExactly(frame, 0, 4);
        stream.ReadExactly(frame, 4, BinaryPrimitives.ReadInt32BigEndian(frame) - 4);
        byte[] buffer = [];
        var answers = new List<ClientResponse>();
        AnswerFrame.Read(frame, answers, ref buffer);
        return Assert.Single(answers);
    }

    /// <summary>
    /// Fails unless the answer has exactly one table. The binary content is parsed and written out
    /// as JSON again, so that tests can compare it with plain text.
    /// </summary>
    string Table(string command, string param = "{}") =>
        new JSONObject(Assert.Single(Ask(command, param).table_dom_data).dom_data, is_bin: true).ToString()!;

    /// <summary>
    /// The server isn't told of the edits here: the same table is an object at the first request
    /// and an array at the second. The rows then show how a wrong command or file is reported to
    /// the caller.
    /// </summary>
    [Fact]
    public void Answers_come_from_files_as_they_are_now()
    {
        Assert.Equal("""{"7":{"lv":1}}""", Table("list"));
        Write("tables/city.json", ByteOrderMark + "[2]");
        Assert.Equal("[2]", Table("login_get", """{"list":["city"]}"""));

        (string Command, int Code, string Message)[] rows =
        [
            ("unknown", 1, "add content/server/commands/unknown.json"), ("../commands/list", 1, "no command"),
            ("none", 2, "none.json"), ("broken", 2, "broken.json"), ("comment", 2, "comment.json"), ("outside", 2, "can't be called"),
            ("typo", 2, "typo.json"),
        ];
        // Each of these files fails in its own way: a table without a file, unfinished JSON, a
        // comment after the JSON, a path that leaves the tables folder although it leads to an
        // existing file, and the key "table" where "tables" is expected.
        Write("commands/none.json", """{"tables":["none"]}""");
        Write("commands/broken.json", """{"tables":["broken"]}""");
        Write("commands/comment.json", """{"tables":["comment"]}""");
        Write("commands/outside.json", """{"tables":["../tables/city"]}""");
        Write("commands/typo.json", """{"table":[]}""");
        Write("tables/broken.json", "{");
        Write("tables/comment.json", "{} // not for clients");
        foreach (var (command, code, message) in rows)
        {
            var answer = Ask(command);
            // Code 1 stands for a command that isn't found, 2 for one that is found but fails.
            // Even a failure repeats the request's seq of 9, by which a caller can match it.
            Assert.Equal((code, 9u, 1001u), (answer.ret_code, answer.seq, answer.uid));
            Assert.Contains(message, answer.err_msg, StringComparison.Ordinal);
        }
    }

    /// <summary>
    /// The letter's source names the command "list", which exists only as a file. Once it has been
    /// called, the server sends the mail table in a frame of its own, and the letter is still there
    /// when the table is asked for.
    /// </summary>
    [Fact]
    public void A_letter_follows_also_a_command_that_is_a_file()
    {
        Write("tables/mail.json", """{"letters":[],"sent":[]}""");
        Write("tables/mail_sources.json", """{"letters":[{"text":7,"after":{"command":"list"}}]}""");
        Ask("list");
        Assert.Equal("mail", Assert.Single(Receive(_client).table_dom_data).table_name);
        Assert.Contains("\"text\":7", Table("login_get", """{"list":["mail"]}"""), StringComparison.Ordinal);
    }

    [Fact]
    public void What_a_command_changes_stays()
    {
        _server.Commands.Add("upgrade", (player, param) =>
        {
            // The id arrives as the number 7, and Text gives the string "7" that the table has as
            // its key.
            player["city"][param.Text("id")]["lv"] = param.Int("lv");
            return Answer.Tables("city");
        });
        Assert.Equal("""{"7":{"lv":4}}""", Table("upgrade", """{"id":7,"lv":4}"""));
        // This request goes through the command's file, yet must show the player's 4 and not the 1
        // that the constructor wrote to the city's file.
        Assert.Equal("""{"7":{"lv":4}}""", Table("list"));
    }

    /// <summary>
    /// For each kind of progress: what an author takes out of which file, what is left of the player's table that points there, and a
    /// command that works without it.
    /// </summary>
    [Theory]
    [InlineData("server/tables/team", @"\{ 'id': 1,[^}]*\},", "team", "'members':[4,2]", "set_team", "'members':[4]")]
    [InlineData("server/tables/story_nodes", @",\s*\{ 'title': 565.*\}(?=\s*\])", "story", "'reached':5", "story_chest")]
    [InlineData("server/tables/story_nodes", ", 'after': 'Story/Feast'", "story", "'reached':6,'answers'", "story_chest")]
    [InlineData("server/tables/story_nodes", ", 706", "story", "'answers':{}", "story_answer", "'node':2,'answer':1")]
    [InlineData("server/tables/city_building", @"'sawmill': [^}]*\},", "city_building", "{'hall':{'lv':3},'b", "building_upgrade", Quarry)]
    [InlineData("server/tables/city_rules", ", . 'cost': . 'wood': 600.*(?=])", "city_building", "'hall':{'lv':2", "building_collect",
        Quarry)]
    [InlineData("server/tables/city_area", ", '3': [^}]*}", "city_area", "'2':{'cleared':false}}", "area_find", "'id':'1'")]
    [InlineData("server/tables/mail_sources", @"\{ 'text': 31,.*\},", "mail", "'letters':[{'id':2,'text':2}]", "mail_read", "'id':2")]
    [InlineData(Map, "(?<='camps': 4)0", "world_camp", "'besieged':0,'camps':[{'id':1,'seconds':5}", "world_enter")]
    [InlineData(Map, "(?<='camps': 4)0", "world_march", "{'marches':[{'id':2,", "march_start", "'camp':1")]
    [InlineData(Map, @"\[880, 390\],", "world_fog", "{'provinces':[1],", "world_enter")]
    public void Progress_that_points_to_nothing_is_left_out_and_counts_again(string file, string taken, string table, string left,
        string command, string param = "")
    {
        // Copies the sample's own content, so that the edits below work on realistic files without
        // touching them.
        foreach (var source in (string[])["server/tables", "packages/static_files"])
            foreach (var path in Directory.GetFiles(Path.Combine(Folders.Content, source), "*.json"))
                Write(Path.GetRelativePath(Folders.Content, path), File.ReadAllText(path));
        // This server's content is the subfolder "server", so that the packages with the map lie
        // beside it, as they do in the sample.
        using var server = GameServer.Start(0, Path.Combine(_content, "server"), log: _log.Enqueue);
        using var client = new TcpClient("127.0.0.1", server.Port) { ReceiveTimeout = 30_000 };
        // Replaces whole tables of the player by those in the param, so that each row starts from
        // the same progress, whatever it takes away later.
        server.Commands.Add("become", static (player, tables) =>
        {
            foreach (var (name, own) in tables.AsTable()) player[name] = own;
            return new Answer();
        });
        Ask(client, "become", """
            {
              "team": { "members": [1, 4, 2], "heroes": [{ "id": 1, "role": 1 }, { "id": 2, "role": 2 }, { "id": 4, "role": 1 }] },
              "story": { "chapter": 1, "reached": 6, "untold": 6, "answers": { "2": 2 } },
              "city_building": { "hall": { "lv": 3 }, "sawmill": { "lv": 1, "start": 1, "finish": 2 } },
              "city_area": { "1": { "cleared": true }, "2": { "cleared": false }, "3": { "cleared": true } },
              "mail": { "sent": [2, 31], "letters": [{ "id": 31, "text": 31 }, { "id": 2, "text": 2 }] },
              "world_camp": { "first_seconds": 5, "besieged": 40, "camps": [{ "id": 1, "seconds": 5 }, { "id": 40, "returns": 1 }] },
              "world_march": { "marches": [{ "id": 1, "side": "ours", "camp": 40, "start": 1, "finish": 2, "points": [] }] },
              "world_fog": { "provinces": [1, 12], "areas": [5], "trails": [] }
            }
            """);

        // Taken while the content is complete, this is what must come back each time the removed
        // part is restored.
        var whole = Seen();
        var content = File.ReadAllText(Path.Combine(_content, file + ".json"));
        // For example, the pattern (?<='camps': 4)0 turns 40 camps into 4. The player's camp 40
        // then has no counterpart, so it must vanish from his camps and "besieged" must fall to 0,
        // while camp 1 stays.
        var reduced = Regex.Replace(content, Json(taken), "");
        // The counter also advances inside the body, so there are two rounds, with minutes 0 and
        // 1, then 2 and 3. The second round shows that progress survives being left out more than
        // once, which it wouldn't if leaving it out deleted it.
        for (var minute = 0; minute < 4; minute++)
        {
            Edit(minute, reduced);
            Assert.Contains(Json(left), Seen());
            Edit(++minute, content);
            Assert.Equal(whole, Seen());
        }
        // The last edit leaves the content reduced, so the command has to work while progress
        // points to nothing. The row's param lacks its braces, which are added here; an empty one
        // becomes {}.
        Edit(4, reduced);
        var answer = Ask(client, command, Json($"{{{param}}}"));
        Assert.Equal((0, ""), (answer.ret_code, answer.err_msg));

        string Seen() => new JSONObject(Assert.Single(Ask(client, "login_get", Json($"{{'list':['{table}']}}")).table_dom_data).dom_data,
            is_bin: true).ToString()!;

        // The map is read anew when its time has changed.
        void Edit(int minute, string text)
        {
            Write(file + ".json", text);
            // Sets the time explicitly, since writes in quick succession could end up with the
            // same time and the edit would go unnoticed.
            File.SetLastWriteTimeUtc(Path.Combine(_content, file + ".json"), DateTime.UnixEpoch.AddMinutes(minute));
        }

        static string Json(string text) => text.Replace('\'', '"');
    }

    /// <summary>
    /// The request holds two commands, and the first restarts the server while it runs. The client
    /// must see the stream end instead of an answer, and the second command must leave no line in
    /// the log.
    /// </summary>
    [Fact]
    public void After_the_server_has_closed_a_connection_its_commands_do_nothing()
    {
        _server.Commands.Add("close", (_, _) =>
        {
            _server.Restart();
            return new Answer();
        });
        Assert.Throws<EndOfStreamException>(() =>
            Ask("close", change: static request => request.request_list.Add(new RequestData { cmd = "list", request = "{}" })));
        Assert.DoesNotContain(_log, static line => line.StartsWith("list", StringComparison.Ordinal));
    }

    /// <summary>
    /// The command raises the level before it reads the price, and the price "none" makes that
    /// reading throw. The level is thus already changed when the failure comes, and the server has
    /// to undo it.
    /// </summary>
    [Fact]
    public void A_command_that_fails_half_way_changes_nothing()
    {
        _server.Commands.Add("upgrade", (player, param) =>
        {
            player["city"]["7"]["lv"] = player["city"]["7"].Int("lv") + 1;
            player["city"]["7"]["paid"] = param.Int("price");
            return Answer.Tables("city");
        });
        // The first round fails at level 1 and then succeeds, which gives level 2 and paid 5. The
        // second fails from that state, so a failure must return to the last success and not to
        // the content of the file.
        foreach (var expected in (string[])["""{"7":{"lv":1}}""", """{"7":{"lv":2,"paid":5}}"""])
        {
            var failure = Ask("upgrade", """{"price":"none"}""");
            Assert.Equal(2, failure.ret_code);
            // The message starts with the source file and line in the command's code, then the
            // type of the exception, so that an author finds the place.
            Assert.Matches(@"^GameServerTests\.cs:\d+: System\.\w+: ", failure.err_msg);
            Assert.Equal(expected, Table("list"));
            Assert.Equal(0, Ask("upgrade", """{"price":5}""").ret_code);
        }
    }

    [Fact]
    public void Edited_tables_count_when_the_games_that_have_them_are_told()
    {
        const string Nodes = """{"nodes":[{},{}]}""";
        Write("tables/rules.json", "1");
        Write("tables/story_nodes.json", Nodes);
        Write("tables/story.json", """{"reached":1}""");
        // Puts the rules into the answer's code, which shows which version the server works with:
        // 1001 for the first, 1002 for the edited one.
        _server.Commands.Add("pay", (player, _) => Answer.Error(1000 + player["rules"].AsInt(), ""));
        _server.Commands.Add("win", (player, _) =>
        {
            player["story"]["reached"] = 2;
            return Answer.Tables("story");
        });
        // From this call on, edits count only after the next call that succeeds. Without it they
        // would count at once, as they do in the first test.
        _server.TakeEdits();
        Ask("list");
        Ask("win");
        // The client has now been given the rules, so it is among those to be told when they
        // change.
        Ask("login_get", """{"list":["rules"]}""");
        Write("tables/rules.json", "2");
        Assert.Equal(1001, Ask("pay").ret_code);

        Write("commands/list.json", "{");
        // A mistake in one file holds back all edits: the sound change of the rules doesn't count
        // either, and "list" goes on working with its former content.
        Assert.Throws<InvalidDataException>(_server.TakeEdits);
        Assert.Equal((1001, 0), (Ask("pay").ret_code, Ask("list").ret_code));

        Write("commands/list.json", """{"tables":["city"]}""");
        Write("tables/story_nodes.json", "{}");          // sound JSON, but the player's story is held against its nodes
        Assert.Throws<InvalidDataException>(_server.TakeEdits);
        Assert.Equal((1001, 0), (Ask("pay").ret_code, Ask("login_get", """{"list":["story"]}""").ret_code));

        Write("tables/story_nodes.json", Nodes);
        _server.TakeEdits();
        // Only the rules come, because the command and the nodes have the same content again as
        // before the mistakes. The frame must be taken here, before the next Ask.
        Assert.Equal(["rules"], Receive(_client).table_dom_data.Select(table => table.table_name));
        Assert.Equal(1002, Ask("pay").ret_code);
    }

    /// <summary>
    /// Each step edits one file and waits until the table "content_mistake" names it, or has an
    /// empty text once it is mended. The Lua mistake is made while the server is still starting, a
    /// moment at which an edit could easily be missed.
    /// </summary>
    [Fact]
    public void A_mistake_in_edited_content_is_told_until_it_is_mended()
    {
        Write("packages/lua/a.lua", "return {}");
        Write("packages/lua/a.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>""");
        Write("server/tables/a.json", "{}");
        using var server = new SampleServer(new ServerOptions
        {
            Content = _content, GamePort = 0, AssetPort = 0, TellsEdits = true, Log = _log.Enqueue,
            Progress = (_, _) => Write("packages/lua/b.lua", "return {"),         // somebody who edits while the server starts
        });
        WaitFor("b.lua");
        Write("packages/lua/b.lua", "return {}");
        WaitFor("\"text\":\"\"");
        Write("server/tables/a.json", "{");
        WaitFor("a.json");
        Write("server/tables/a.json", "{}");
        WaitFor("\"text\":\"\"");

        // The message is evaluated after the waiting, so a failure shows what the server told
        // last.
        void WaitFor(string part) => Assert.True(SpinWait.SpinUntil(() => Told().Contains(part, StringComparison.Ordinal), 60_000), Told());

        string Told()
        {
            // Each poll has its own connection, so no frame left over from an earlier one can be
            // taken for the answer.
            using var client = new TcpClient("127.0.0.1", server.Game.Port) { ReceiveTimeout = 30_000 };
            var answer = Ask(client, "login_get", """{"list":["content_mistake"]}""");
            return answer.table_dom_data is [var table] ? new JSONObject(table.dom_data, is_bin: true).ToString()! : answer.err_msg;
        }
    }

    [Fact]
    public async Task Nobody_is_harmed_by_a_full_disk_or_by_a_report_with_control_characters()
    {
        Write("packages/lua/a.lua", "return {}");
        using var server = new SampleServer(new ServerOptions
        {
            Content = _content, GamePort = 0, AssetPort = 0, EventPort = 0, Collect = _content + "/collected", TellsMistakes = false,
            Log = _log.Enqueue,
        });
        using var client = new TcpClient("127.0.0.1", server.Game.Port) { ReceiveTimeout = 30_000 };
        // Gives the server something to pack again, just before its folder is made unwritable.
        Write("packages/lua/a.lua", "return { 1 }");
        // A folder that another packer holds can't be written either.
        using (new FileStream(server.Assets.Folder + "/.lock", FileMode.Open, FileAccess.Write, FileShare.None))
            Assert.Single(Ask(client, "login_get", """{"list":["op_new_meta"]}""").table_dom_data);

        using var web = WebRoute.Open(TimeSpan.FromSeconds(30));
        using var report = new StringContent("""{"exception":"\u001b[2J"}""");
        using var answer = await web.PostAsync(server.WebAddress + "/reports", report, TestContext.Current.CancellationToken);
        Assert.Contains(_log, line => line.EndsWith(@"FAILED: \x1B[2J", StringComparison.Ordinal));
    }

    /// <summary>
    /// The connection is accepted at once, but the request has to wait until the ready task
    /// completes. Ask blocks, so it runs on another thread; the wait of 200 milliseconds gives a
    /// server that doesn't hold back time to show it.
    /// </summary>
    [Fact]
    public async Task Who_connects_before_the_server_is_ready_waits_for_his_answer()
    {
        var ready = new TaskCompletionSource();
        using var server = GameServer.Start(0, _content, log: _log.Enqueue, ready: ready.Task);
        using var client = new TcpClient("127.0.0.1", server.Port) { ReceiveTimeout = 30_000 };
        var stop = TestContext.Current.CancellationToken;
        var answer = Task.Run(() => Ask(client, "list", "{}"), stop);
        await Task.WhenAny(answer, Task.Delay(200, stop));
        Assert.Empty(server.Received);
        ready.SetResult();
        Assert.Equal(0, (await answer).ret_code);
    }

    [Fact]
    public void A_client_that_never_reads_is_disconnected_and_the_others_are_served()
    {
        // Creates the folder, which WriteAllBytes wouldn't do.
        Write("tables/bytes/big", "");
        File.WriteAllBytes(_content + "/tables/bytes/big", RandomNumberGenerator.GetBytes(500_000));
        Write("commands/big.json", """{"tables":["big"]}""");
        var request = new ClientRequest { did = "greedy" };
        // The answers would come to 50,000 times 500,000 bytes, or 25 GB, and random bytes can't
        // be compressed. No socket buffer holds that, so the server's sending must get stuck.
        request.request_list.AddRange(Enumerable.Repeat(new RequestData { cmd = "big" }, 50_000));
        using var greedy = new TcpClient("127.0.0.1", _server.Port);
        greedy.GetStream().Write(RequestFrame.Write(request, 1));
        bool IsRefused() => _log.Any(line => line.Contains("doesn't read its answers", StringComparison.Ordinal));
        Assert.True(SpinWait.SpinUntil(IsRefused, 60_000));
        Assert.Equal(0, Ask("list").ret_code);
    }

    /// <summary>
    /// The client names a table with the MD5 of the bytes it holds. When this matches what the
    /// server would send, the table is missing from the answer.
    /// </summary>
    [Fact]
    public void Tables_that_the_client_holds_are_left_out()
    {
        var table = Ask("list").table_dom_data[0];
        var held = new TableInfo { table_name = "city", table_key = MD5.HashData(table.dom_data) };
        Assert.Empty(Ask("list", change: request => request.request_list[0].table_info_list.Add(held)).table_dom_data);
    }

    /// <summary>
    /// Tables from the text folder are sent as UTF-8 JSON and not in binary form, so Table can't
    /// read them. Their content is wrapped as an escaped string on the way out, while a command
    /// still sees the plain table and can set "a" directly.
    /// </summary>
    [Fact]
    public void Configuration_stands_under_the_application()
    {
        Write("tables/text/op_client_conf.json", """{"a":1}""");
        _server.Commands.Add("switch", (player, param) =>
        {
            player["op_client_conf"]["a"] = param.Int("a");
            return Answer.Tables("op_client_conf");
        });
        foreach (var (command, param, value) in new[] { ("login_get", """{"list":["op_client_conf"]}""", 1), ("switch", """{"a":2}""", 2) })
        {
            var table = Assert.Single(Ask(command, param).table_dom_data);
            Assert.Equal(((int)DomDataType.JSON, $$$"""{"5":{"extra_info":"{\"a\":{{{value}}}}"}}"""), (table.data_type, Encoding.UTF8.GetString(table.dom_data)));
        }
    }

    [Fact]
    public void Missed_headers_are_asked_for()
    {
        // Makes a request that sends only changes to the two headers, under the given versions.
        // Such a request makes sense only to a server that already has the full headers.
        void Changes(ClientRequest request, int commonVersion, int extraVersion)
        {
            request.common_header = "{}";
            request.common_header_inc_flag = 1;
            request.common_header_version = commonVersion;
            request.extra_info = "";
            request.extra_info_inc_flag = 1;
            request.extra_info_version = extraVersion;
        }
        // Nothing full has been sent on this connection, so changes are refused with 32011. After
        // a full request version 1 is accepted. Then extra_info claims version 1 with no text,
        // which gives 32012, and at last common_header jumps to 4, which gives 32011 again.
        Assert.Equal(32011, Ask("list", change: r => Changes(r, 1, 0)).ret_code);
        Assert.Equal(0, Ask("list").ret_code);
        Assert.Equal(0, Ask("list", change: r => Changes(r, 1, 0)).ret_code);
        Assert.Equal(32012, Ask("list", change: r => Changes(r, 2, 1)).ret_code);
        Assert.Equal(32011, Ask("list", change: r => Changes(r, 4, 0)).ret_code);
    }

    [Fact]
    public void What_is_too_long_for_clients_is_logged()
    {
        Write("tables/bytes/huge", "");
        File.WriteAllBytes(_content + "/tables/bytes/huge", RandomNumberGenerator.GetBytes(1_100_000));
        _client.ReceiveTimeout = 500;
        // The random table is longer than the 1,048,576 bytes that Receive has room for. No answer
        // comes, so the shortened timeout ends the reading. Assert.Throws wants exactly
        // IOException; an orderly end of the connection would give EndOfStreamException and fail.
        Assert.Throws<IOException>(() => Ask("login_get", """{"list":["huge","city"]}"""));
        Assert.True(SpinWait.SpinUntil(() => _log.Any(line => line.Contains("huge has 1100000", StringComparison.Ordinal)), 30_000));
    }

    [Fact]
    public void A_damaged_or_excessive_request_ends_its_connection_and_the_log_has_the_reason_but_no_device()
    {
        var damaged = RequestFrame.Write(new ClientRequest(), 1);
        // Flips one bit of the last byte, which is enough for the digest not to match.
        damaged[^1] ^= 1;
        static byte[] Frame(string device, string header) => RequestFrame.Write(new ClientRequest
        {
            did = device, common_header = header, request_list = { new RequestData { cmd = "list" } },
        }, 1);
        (byte[] Frame, string Told)[] rows =
        [
            (damaged, "digest"),
            (Frame("secret", new string('[', 100_000)), "header has 100000 characters"),
            (Frame(string.Concat(Enumerable.Repeat("secret", 100)), "{}"), "device number has 600 characters"),
        ];
        foreach (var (frame, told) in rows)
        {
            using var client = new TcpClient("127.0.0.1", _server.Port) { ReceiveTimeout = 30_000 };
            client.GetStream().Write(frame);
            // Reading 0 bytes means that the server closed the connection in an orderly way and
            // sent nothing before.
            Assert.Equal(0, client.GetStream().Read(new byte[1]));
            Assert.Contains(_log, line => line.Contains(told, StringComparison.Ordinal));
        }
        // The last row is refused for its device number, 100 times "secret" or 600 characters, and
        // even there the log may give only the length.
        Assert.DoesNotContain(_log, static line => line.Contains("secret", StringComparison.Ordinal));
    }
}
