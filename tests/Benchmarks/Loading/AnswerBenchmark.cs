/*
 * Measures how long the client takes to decode a packed answer and store its tables, against
 * general libraries doing the same work. Answer builds the tables, AnswerFrame packs them once,
 * and both sides unpack that same frame. Store is public, so other code can use this path too.
 */
using System.IO.Compression;
using Benchmarks.Measuring;
using Client.Data;
using Client.Net;
using client_netio_protocol;
using ProtoBuf;
using Protocol.Frames;

namespace Benchmarks.Loading;

/// <summary>An answer of 40 tables, 480 kB, as after a login.</summary>
static class AnswerBenchmark
{
    public static void Run()
    {
        var frame = AnswerFrame.Write(true, Answer());
        // The library's stream gets the frame from here on, so the offset has to land exactly on
        // the compressed data.
        var start = AnswerFrame.HeaderLength + 5;
        var plain = new Dictionary<string, byte[]>();
        BinDatabase.Init();
        Ratio.PrintMainThread("decode an answer of 480 kB and store its tables, against ZLibStream, protobuf-net and a dictionary",
            () => Store(frame), () =>
        {
            using var zlib = new ZLibStream(new MemoryStream(frame, start, frame.Length - start), CompressionMode.Decompress);
            foreach (var table in Serializer.Deserialize<ClientResponse>(zlib).table_dom_data) plain[table.table_name] = table.dom_data;
        }, () =>
        {
            BinDatabase.Init();
            plain.Clear();
        });
    }

    /// <summary>Decodes a frame and puts its tables into the client's store.</summary>
    public static void Store(byte[] frame)
    {
        var answer = PackageProtocol.decode(frame)!.m_response_list![0];
        foreach (var table in answer.table_dom_data)
            BinDatabase.AddTable(table.table_name, 0, table.dom_data, answer.packet_seq, 0, table.table_key);
    }

    static ClientResponse Answer()
    {
        var random = new Random(1);
        var answer = new ClientResponse();
        for (var i = 0; i < 40; i++)
        {
            var data = new byte[12_000];
            // Every third byte has 64 possible values and the others 4, so the data compresses,
            // but not to nothing: three bytes carry 10 bits of 24, about 5000 bytes a table.
            for (var at = 0; at < data.Length; at++) data[at] = (byte)random.Next(at % 3 == 0 ? 64 : 4);
            answer.table_dom_data.Add(new TableDomData { table_name = "table_" + i, dom_data = data });
        }
        return answer;
    }
}
