using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Benchmarks.Measuring;
using TinyJSON;

namespace Benchmarks.Core;

/// <summary>A table of 5 MB as the game server sends it: many rows with the same keys.</summary>
static class JsonBenchmark
{
    static Parser s_parser;

    public static void Run()
    {
        var json = Table(5_000_000);
        Ratio.Print("parse 5 MB and read each value, against JsonNode", () => Read(s_parser.Load(json)!), () => Read(JsonNode.Parse(json)));
    }

    static byte[] Table(int length)
    {
        var text = new StringBuilder("{");
        for (var id = 1; text.Length < length; id++)
        {
            text.Append(id == 1 ? "" : ",").Append($"\"{id}\":").Append(
                $$"""{"id":{{id}},"name":"hero_{{id}}_name","level":{{id % 100}},"power":{{id * 7919L % 5_000_000_000}},"rate":0.{{id % 997}},"title":"Capit\u00e1n {{id}} \"the brave\"","open":{{(id % 3 == 0 ? "true" : "false")}},"skills":[{{id % 50}},{{id % 60}},{{id % 70}}],"drop":[{"item":{{id % 300}},"count":{{id % 9}}},{"item":12,"count":-1}],"next":null}""");
        }
        return Encoding.UTF8.GetBytes(text.Append('}').ToString());
    }

    static double Read(Node node)
    {
        double sum = 0;
        switch (node.GetKind())
        {
            case Node.Kind.TABLE:
                foreach (var (_, value) in node.AsTable()) sum += Read(value);
                break;
            case Node.Kind.ARRAY:
                foreach (var value in node.AsArray()) sum += Read(value);
                break;
            case Node.Kind.STRING: sum = node.AsString().Length; break;
            case Node.Kind.BOOLEAN: sum = node.AsBool() ? 1 : 0; break;
            case Node.Kind.NULL: break;
            default: sum = node.AsNumber(); break;
        }
        return sum;
    }

    static double Read(JsonNode? node)
    {
        double sum = 0;
        switch (node?.GetValueKind())
        {
            case JsonValueKind.Object:
                foreach (var (_, value) in node.AsObject()) sum += Read(value);
                break;
            case JsonValueKind.Array:
                foreach (var value in node.AsArray()) sum += Read(value);
                break;
            case JsonValueKind.String: sum = node.GetValue<string>().Length; break;
            case JsonValueKind.True: sum = 1; break;
            case JsonValueKind.Number: sum = node.GetValue<double>(); break;
        }
        return sum;
    }
}
