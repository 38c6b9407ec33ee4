using System.IO.Compression;
using Client.Net;
using client_netio_protocol;
using Protocol.Frames;
using ProtoBuf;

namespace Benchmarks;

/// <summary>An answer of 40 tables, 480 kB, as after a login.</summary>
static class AnswerBenchmark
{
    public static void Run()
    {
        byte[] frame = AnswerFrame.Write(true, Answer());
        int start = AnswerFrame.HeaderLength + 5;
        Ratio.Print("decode an answer of 480 kB, against ZLibStream and protobuf-net", () => PackageProtocol.decode(frame), () =>
        {
            using var zlib = new ZLibStream(new MemoryStream(frame, start, frame.Length - start), CompressionMode.Decompress);
            Serializer.Deserialize<ClientResponse>(zlib);
        });
    }

    static ClientResponse Answer()
    {
        var random = new Random(1);
        var answer = new ClientResponse();
        for (int i = 0; i < 40; i++)
        {
            byte[] data = new byte[12_000];
            for (int at = 0; at < data.Length; at++) data[at] = (byte)random.Next(at % 3 == 0 ? 64 : 4);
            answer.table_dom_data.Add(new TableDomData { table_name = "table_" + i, dom_data = data });
        }
        return answer;
    }
}
