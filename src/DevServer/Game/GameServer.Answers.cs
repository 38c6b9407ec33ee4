/*
 * Turns a request frame into answers, one command after another. The outer Handle records the
 * request and takes _gate for each command; the inner one updates what is known of the client, has
 * Run execute and save the command, has Respond build the message with its tables, and has Send
 * queue it as a frame. The parser, the packet counter and the players' state are used under that
 * lock. An exception from a command becomes an answer with an error code, not a disconnect. An
 * injected fault either replaces the answer in GiveAnswer or spoils its delivery in Send.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Security.Cryptography;
using client_netio_protocol;
using ProtoBuf;
using Protocol.Frames;
using TinyJSON;
using static Protocol.Frames.PackageType;

namespace DevServer.Game;

/// <summary>Handles requests and builds their answers.</summary>
partial class GameServer
{
    const int LongestAnswer = 1_048_576;         // clients disconnect on a longer frame
    const int CompressedFrom = 512;              // bytes
    /// <summary>
    /// These lie outside 1 to 99, so Send logs them as refused, not as FAILED.
    /// </summary>
    const int SendCommonHeader = 32011, SendExtraInfo = 32012;

    /// <summary>
    /// A request type that isn't listed here is answered with CLIENT__COMMAND_RSP.
    /// </summary>
    static readonly Dictionary<PackageType, PackageType> s_answerTypes = new()
    {
        [CLIENT__HEARTBEAT_REQ] = CLIENT__HEARTBEAT_RSP,
        [CLIENT__LOGIN_REQ] = CLIENT__LOGIN_RSP,
        [CLIENT__CHAT_REQ] = CLIENT__CHAT_RSP,
        [CLIENT__RANK_REQ] = CLIENT__RANK_RSP,
        [CLIENT__OP_SVR_REQ] = CLIENT__OP_SVR_RSP,
        [CLIENT__NEW_CHAT_REQ] = CLIENT__NEW_CHAT_RSP,
        [CLIENT__ACCOUNT_REQ] = CLIENT__ACCOUNT_RSP,
        [CLIENT__PUSH_HEARTBEAT_REQ] = CLIENT__PUSH_HEARTBEAT_RSP,
    };

    /// <summary>
    /// Shared by all connections. Its Error belongs to the latest Load, so loading and checking
    /// must stay under one hold of _gate.
    /// </summary>
    Parser _parser;

    /// <summary>The lock is taken for each command, so that a frame with thousands of them doesn't hold up the other clients.</summary>
    void Handle(Connection connection, ClientRequest request, int bytes)
    {
        lock (_gate)
        {
            // _receivedBytes must equal the sum over the queue. A single frame above KeptBytes is
            // thus dropped at once too, which leaves an empty queue and 0 bytes.
            _received.Enqueue((request, bytes));
            _receivedBytes += bytes;
            while (_received.Count > KeptRequests || _receivedBytes > KeptBytes) _receivedBytes -= _received.Dequeue().Bytes;
        }
        foreach (var data in request.request_list)
        {
            lock (_gate)
            {
                // An earlier command of the same frame may have closed the connection through a
                // "drop" fault. The rest of the frame is then not run.
                if (connection.IsClosed) return;
                Handle(connection, request, data);
            }
            if (connection.IsOverrun) throw new IOException("The client doesn't read its answers.");
        }
    }

    void Handle(Connection connection, ClientRequest request, RequestData data)
    {
        // Both headers are taken before either result is checked, so a missing common header
        // doesn't keep the extra info from being noted.
        var common = connection.CommonHeader.Take(request.common_header, request.common_header_inc_flag, request.common_header_version);
        var extra = connection.ExtraInfo.Take(request.extra_info, request.extra_info_inc_flag, request.extra_info_version);
        var player = _players.Of(request.did);
        connection.Player = player;
        _log($"{player}: {data.cmd,-12} common header {connection.CommonHeader.Told}   extra info {connection.ExtraInfo.Told}");
        player.Application = connection.CommonHeader.Members.Text("pid");
        player.Language = connection.CommonHeader.Members.Int("lang");
        player.FollowClock(Milliseconds, _clock.GetElapsedTime(0));
        if (data.cmd == "init") player.LoginTime = player.Now;
        // The client's own claim replaces what was noted for the connection, but only for tables
        // that come from files.
        foreach (var held in data.table_info_list.Where(held => _tables.IsFromFile(held.table_name)))
            connection.Tables[held.table_name] = held.table_key;

        var fault = TakeFault(data.cmd);
        var answer = GiveAnswer();
        var response = Respond(player, answer, s_answerTypes.GetValueOrDefault((PackageType)data.service_type, CLIENT__COMMAND_RSP),
            data.seq, data.table_info_list);
        Send(connection, data.cmd, response, fault);
        if (answer.Pushed.Length > 0) Push(connection, player, answer.Pushed);

        // The order matters: a missing header wins over an injected code, and in all three error
        // cases the command isn't run. Other faults let it run and be saved, so with "silent" the
        // player's state changes though the client hears nothing.
        Answer GiveAnswer()
        {
            if (!common) return Answer.Error(SendCommonHeader, "the common header is missing");
            if (!extra) return Answer.Error(SendExtraInfo, "the extra info is missing");
            if (fault?.Kind == "code") return Answer.Error((int)fault.Number, "asked for");
            return Run(request.did, player, data);
        }
    }

    Answer Run(string device, Player player, RequestData data)
    {
        try
        {
            var param = _parser.Load(data.request)?["param"] ?? Node.empty;
            // Checked before the command runs, because unreadable JSON would otherwise pass as a
            // request with empty parameters.
            if (_parser.Error is { } reason) return Answer.Error(Answer.Failed, reason);
            var answer = Commands.Run(data.cmd, player, param);
            // Saving comes before the answer is returned, so success is reported only after Save
            // has returned. If Save throws, the catch below undoes the command as if it had failed
            // itself. A refusal that is returned, not thrown, is saved too.
            _players.Save(device);
            return answer;
        }
        catch (Exception error)
        {
            _players.Undo(device);
            return Answer.Error(error is UnsavedException ? Answer.NotSaved : Answer.Failed, Told(error));
        }
    }

    /// <summary>The server's own complaints name a file already. Any other exception is a mistake in a command's code.</summary>
    static string Told(Exception error)
    {
        if (error is InvalidDataException or UnsavedException) return error.Message;
        // Frames run from the innermost call outwards, so the first match is the command's line
        // nearest to the error, told as "Battles.cs:40: ...". Without debug symbols there are no
        // file names, and the bare exception is told.
        var line = Array.Find(new StackTrace(error, fNeedFileInfo: true).GetFrames(), IsInCommand);
        return line == null ? error.ToString() : $"{Path.GetFileName(line.GetFileName())}:{line.GetFileLineNumber()}: {error}";
    }

    /// <summary>Whether a line of a stack trace is a command's own, and not that of a helper which it has called.</summary>
    static bool IsInCommand(StackFrame line) => line.GetFileName() != null
        && line.GetMethod()?.DeclaringType is { } type && type != typeof(Nodes) && type.Assembly != typeof(Node).Assembly;

    /// <summary>Builds a response, leaving out the tables that the client already has.</summary>
    ClientResponse Respond(Player? player, Answer answer, PackageType type, uint number, List<TableInfo>? held = null)
    {
        // The player's lead in milliseconds shifts both times below. They count from the Unix
        // epoch: 1.5 s after it, game_time is 1 and game_time_us 1,500,000.
        var time = _clock.GetUtcNow().AddMilliseconds(player?.Lead ?? 0);
        var response = new ClientResponse
        {
            service_type = (int)type,
            ret_code = answer.Code,
            err_msg = answer.Message,
            seq = number,
            uid = player?.Id ?? 0,
            sid = 1,
            game_time = (uint)time.ToUnixTimeSeconds(),
            game_time_us = (time - DateTimeOffset.UnixEpoch).Ticks / TimeSpan.TicksPerMicrosecond,
            login_time = player?.LoginTime ?? 0,
            packet_seq = ++_packet,
            service_node_type = 1,
            server_key = "dev",
            server_seq = _started,
            info = new RspModuleInfo { module_name = "game", module_ip = "127.0.0.1", module_seq = "1" },
        };
        if (answer.Code != 0) return response;
        try
        {
            foreach (var name in answer.Names.Distinct())
            {
                var table = _tables.Read(name, player);
                // With no held list the comparison gives null, which isn't true, so the table is
                // sent. It is left out only if both name and digest match; an old version under
                // the same name is sent anew.
                if (held?.Exists(t => t.table_name == name && t.table_key.AsSpan().SequenceEqual(KeyOf(table))) != true)
                    response.table_dom_data.Add(table);
            }
            return response;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            // One unreadable table turns the whole answer into an error, without the tables
            // already read. The recursion ends there, since an error code returns before any table
            // is read. The command stays saved, and the abandoned response has used up a packet
            // number.
            return Respond(player, Answer.Error(Answer.Failed, error.Message), type, number);
        }
    }

    /// <summary>Clients name the versions that they have by the same digest.</summary>
    static byte[] KeyOf(TableDomData table) => MD5.HashData(table.dom_data);

    /// <summary>
    /// Passes no held list, so the tables go out even if the client has them. The sequence number
    /// is 0, as no request is being answered.
    /// </summary>
    void Push(Connection connection, Player player, string[] tables) =>
        Send(connection, "a push", Respond(player, Answer.Tables(tables), CLIENT__DATA_PUSH_RSP, 0));

    /// <param name="command">What is answered, for the log.</param>
    void Send(Connection connection, string command, ClientResponse response, Fault? fault = null)
    {
        if (response.ret_code != 0)
        {
            // The game's rules refuse things every day. The server's own codes mean that somebody has to mend something.
            var outcome = response.ret_code is > 0 and < Answer.FirstOfRules ? "FAILED" : "is refused";
            _log($"{connection.Player}: {command} {outcome} with code {response.ret_code}: {response.err_msg}");
        }
        if (fault?.Kind == "silent") return;
        if (fault?.Kind == "drop")
        {
            // Frames queued earlier are still written before the socket closes.
            connection.Close();
            return;
        }
        // The size counts before compression: 511 bytes stay plain, 512 are compressed. "badsum"
        // compresses even a short answer, whose last byte is then altered below.
        var frame = AnswerFrame.Write(compress: fault?.Kind == "badsum"
            || Serializer.Measure(response).Length >= CompressedFrom, response);
        // Here the finished frame counts, after any compression. The request stays unanswered, and
        // the log gives the size of each table to show which is to blame.
        if (frame.Length > LongestAnswer)
        {
            _log(
                $"{connection.Player}: the answer to {command} FAILED: {frame.Length} bytes are too many. "
                    + $"{string.Join(", ", response.table_dom_data.Select(t => $"{t.table_name} has {t.dom_data.Length}"))}");
            return;
        }
        // Must follow the returns above, so that tables which were never sent aren't noted as the
        // client's.
        foreach (var table in response.table_dom_data) connection.Tables[table.table_name] = KeyOf(table);
        switch (fault?.Kind)
        {
            case "late":
                // Not awaited, because _gate is held here. Later answers can overtake this one.
                _ = SendLate(connection, frame, TimeSpan.FromSeconds(fault.Number));
                break;
            case "split":
                // The pieces are queued in order, so a frame of 20 bytes goes out as 7, 7 and 6,
                // and the client has to join them.
                foreach (var piece in frame.Chunk(7)) connection.Send(piece);
                break;
            case "badsum":
                frame[^1] ^= 1;
                connection.Send(frame);
                break;
            case "badlen":
                // Overwrites the first four bytes only; the frame still goes out in full.
                BinaryPrimitives.WriteInt32BigEndian(frame, 17);
                connection.Send(frame);
                break;
            default:
                connection.Send(frame);
                break;
        }
    }

    async Task SendLate(Connection connection, byte[] frame, TimeSpan delay)
    {
        await Task.Delay(delay, _clock).ConfigureAwait(false);
        // Runs without _gate, which Send on a connection doesn't need. If the connection has been
        // closed meanwhile, the frame is discarded.
        connection.Send(frame);
    }
}
