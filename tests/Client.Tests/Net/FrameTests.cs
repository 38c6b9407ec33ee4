using Client.Common.Json;
using Client.Net;
using client_netio_protocol;
using ProtoBuf;
using ProtoBuf.Meta;
using Protocol.Frames;
using Xunit;

namespace Client.Tests.Net;

public class FrameTests
{
    const string AnswerHex = """
        00 00 00 55 00 00 00 00 00 00 00 00 00 00 00 00 00 01 00 00 00 3f 78 9c e3 b8 c2 2f c0 20 f1 8a 5d 81 51 a3 e1 d1 f9 55 6c 06
        cc 16 ec 0e 8c 5e 2a 5c 6c 25 f1 29 a9 b9 f9 42 52 fc 4c 0c 0c 0c bc 8c 40 22 91 91 11 4c 27 f1 81 84 b8 78 12 d8 01 ad 60 0a 83
        """;

    static byte[] Bytes(string hex) => Convert.FromHexString(string.Concat(hex.Where(char.IsAsciiHexDigit)));

    static ClientResponse Answer(string table, byte[] data) =>
        new()
        {
            service_type = 2004, seq = 1002, uid = 7, packet_seq = 7,
            table_dom_data = { new TableDomData { table_name = table, dom_data = data } }
        };

    [Fact]
    public void A_request_becomes_the_bytes_that_servers_expect()
    {
        var probe = new ClientRequest
        {
            extra_info = "{}", common_header = "{}", request_list = { new RequestData { service_type = 2001, cmd = "ping_network" } }
        };
        var message = new MemoryStream();
        Serializer.Serialize(message, probe);
        Assert.Equal(Bytes("08 00 10 00 18 00 3a 02 7b 7d 52 02 7b 7d 6a 11 08 d1 0f 1a 0c 70 69 6e 67 5f 6e 65 74 77 6f 72 6b"),
            message.ToArray());

        var frame = RequestFrame.Write(probe, 0x01020304);
        Assert.Equal(Bytes("""
            00 00 00 4c 5a 56 47 50 00 01 02 03 04 28 f4 e2 e2 00 00 00 00 36 5a 6f 72 76 01 26 9e 6a 0c 8d d3 c9 f9 25 65 c1
            06 f3 cc dd 96 0d a8 14 ab df 2b 55 4f b0 e0 f1 51 8c 3f ab 82 57 85 d1 6a 86 c9 72 8b 9d 6d 40 09 dc 65 57 d0 1c
            """), frame);
        Assert.Equal("ping_network", RequestFrame.Read(frame).request_list[0].cmd);
    }

    [ProtoContract]
    sealed class Slow;

    [ProtoContract]
    sealed class Waiting;

    [Fact]
    public void A_message_waits_for_as_long_as_another_threads_first_one_takes()
    {
        Exception? failure = null;
        var other = new Thread(() => failure = Record.Exception(static () => Serializer.Serialize(Stream.Null, new Waiting())));
        void Dawdle(object? sender, TypeAddedEventArgs added)
        {
            if (added.Type != typeof(Slow)) return;
            other.Start();
            other.Join(5500);           // the library's own limit is 5 seconds
        }
        RuntimeTypeModel.Default.BeforeApplyDefaultBehaviour += Dawdle;
        Serializer.Serialize(Stream.Null, new Slow());
        RuntimeTypeModel.Default.BeforeApplyDefaultBehaviour -= Dawdle;
        other.Join();
        Assert.Null(failure);
    }

    [Fact]
    public void Servers_refuse_damaged_requests()
    {
        (int At, string Fault)[] rows = [(3, "frame length"), (5, "frame start"), (10, "header check value"), (21, "body length"),
            (22, "tag"), (30, "digest"), (60, "digest")];
        foreach (var (at, fault) in rows)
        {
            var frame = RequestFrame.Write(new ClientRequest { ip = new string('a', 40) }, 5);
            frame[at] ^= 1;
            Assert.Contains(fault, Assert.Throws<InvalidDataException>(() => RequestFrame.Read(frame)).Message, StringComparison.Ordinal);
        }
    }

    [Fact]
    public void An_answer_becomes_its_messages()
    {
        var answer = Assert.Single(PackageProtocol.decode(Bytes(AnswerHex))!.m_response_list!);
        Assert.Equal((2004, 0, 1002u, 7u, 7L, null, ""),
            (answer.service_type, answer.ret_code, answer.seq, answer.uid, answer.packet_seq, answer.info, answer.err_msg));
        var table = Assert.Single(answer.table_dom_data);
        Assert.Equal(("t_demo", (int)DomDataType.BJSON), (table.table_name, table.data_type));
        Assert.Equal("""{"a":1,"b":[true,null]}""", new JSONObject(table.dom_data, is_bin: true).ToString());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_big_answer_arrives_whole(bool compress)
    {
        var data = new byte[3_000_000];
        new Random(1).NextBytes(data.AsSpan(0, 500_000));
        var frame = AnswerFrame.Write(compress, Answer("a", data), Answer("b", [1]));
        var answers = PackageProtocol.decode(frame)!.m_response_list!;
        Assert.Equal(["a", "b"], answers.Select(a => a.table_dom_data[0].table_name));
        Assert.Equal(data, answers[0].table_dom_data[0].dom_data);
        if (!compress) return;
        frame[^1] ^= 1;
        Assert.Null(PackageProtocol.decode(frame)!.m_response_list);
    }

    [Fact]
    public void Damaged_answers_hold_nothing_and_harm_no_later_one()
    {
        byte[] Changed(int at, byte value)
        {
            var frame = Bytes(AnswerHex);
            frame[at] = value;
            return frame;
        }
        var noise = new byte[100];
        new Random(1).NextBytes(noise);
        var crowded = new ClientResponse();
        crowded.table_dom_data.AddRange(Enumerable.Repeat(new TableDomData { table_name = "a" }, 20_000));
        byte[][] rows =
        [
            AnswerFrame.Write(compress: true, Answer("bomb", new byte[70_000_000])),
            AnswerFrame.Write(compress: false, Answer("a", []),
                new ClientResponse { table_dom_data = { new TableDomData { dom_data = [1] } } }),
            [0, 0x0f, 0x42, 0x42, .. new byte[999_998]],        // zeros read as 199,997 empty messages
            AnswerFrame.Write(compress: true, crowded),
            // Groups nested without end.
            [0, 0x07, 0xa1, 0x36, .. new byte[14], 0, 0x07, 0xa1, 0x20, .. Enumerable.Repeat<byte>(0x0b, 500_000)],
            [0, 0x07, 0xa1, 0x36, .. new byte[14], 0, 0x07, 0xa1, 0x20,
                .. Enumerable.Repeat<byte[]>([0xfb, 0x07], 250_000).SelectMany(tag => tag)],
            [0, 0, 0, 28, .. new byte[17], 6, 0x52, 0xff, 0xff, 0xff, 0xff, 0x07],         // a text that claims 2 GB
            Changed(3, 17),
            Changed(3, 0x54),                    // the segment ends one byte past the frame
            Changed(21, 0x3e),                   // then another segment's header begins at the last byte
            noise,
            [.. new byte[3], 200, .. noise],
        ];
        foreach (var row in rows)
        {
            Assert.True(PackageProtocol.decode(row)?.m_response_list is not { Count: > 0 });
            Assert.Single(PackageProtocol.decode(Bytes(AnswerHex))!.m_response_list!);
        }
    }
}
