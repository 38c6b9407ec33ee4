using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Client.App;
using Client.Data;
using Client.Diagnostics.Reports;
using Client.Net;
using Client.Tests.Script;
using DevServer;
using Engine;
using Xunit;

namespace Client.Tests.Diagnostics;

/// <summary>The base of tests with a logged-in client and the sample server's real collectors.</summary>
public abstract class CollectorTest : Scripted
{
    protected CollectorTest()
    {
        Server = StartSampleServer(collects: true);
        StartClient();
    }

    protected SampleServer Server { get; }

    protected static string DataPath(string name) => Path.Combine(Folders.Data, name);

    protected void StartClient()
    {
        PointAt(Server);
        ConfigUtil.Init();
        Manager.Init();
        PlayUntil(() => UtilUserData.ip != "");
        LoggingConfiguration.Configure();
        Directory.CreateDirectory(DataPath("log_new_memory"));
        BinDatabase.LoginOver = true;
    }

    protected void Connect()
    {
        NetSocketProtocol.Connect(false, "127.0.0.1", Server.Game.Port);
        PlayUntil(NetSocketProtocol.IsConnected);
    }

    /// <summary>The whole lines of a collector's file.</summary>
    protected static string[] Lines(string file)
    {
        var path = DataPath("collected/" + file);
        return File.Exists(path) ? ReadShared(path).Split('\n')[..^1] : [];
    }

    protected static JsonObject[] Records(string file, string? type = null) =>
        [.. Lines(file).Select(line => JsonNode.Parse(line)!.AsObject())
            .Where(record => type == null || (string?)record["log_type"] == type)];

    protected static string[] Contents(string type) => [.. Records("behaviour.jsonl", type).Select(record => (string)record["operate"]!)];

    protected static string[] Files(string folder)
    {
        var path = DataPath(folder);
        return Directory.Exists(path) ? [.. Directory.GetFiles(path).Order(StringComparer.Ordinal)] : [];
    }

    protected static string ReadShared(string file)
    {
        using var reader = new StreamReader(File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }

    /// <summary>Like PlayUntil, but in frames of a given length that don't wait for open requests, which may be stalled.</summary>
    protected static void HurryUntil(Func<bool> condition, double seconds = 0.25,
        [CallerArgumentExpression(nameof(condition))] string text = "")
    {
        using var never = new ManualResetEventSlim();
        for (var end = Environment.TickCount64 + 120_000; !condition(); never.Wait(1))
        {
            if (Environment.TickCount64 > end) Assert.Fail($"Still waiting for: {text}");
            Frame(seconds);
        }
    }
}
