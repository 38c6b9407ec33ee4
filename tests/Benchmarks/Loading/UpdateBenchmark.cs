/*
 * Measures the asset update and the packer on generated content. With does the shared work: it
 * writes the content to a temporary folder, publishes it through an AssetServer, starts the host
 * and runs frames until the base update has finished, then hands the server to the measurement.
 * The three benchmarks time checking many files that are up to date, downloading one large file,
 * and publishing unchanged scripts again. AssetUpdateManager, the host and the log are static
 * state, so only one With can run at a time.
 */
using System.Text.Json;
using Benchmarks.Measuring;
using Client.Data;
using Client.Resources;
using Client.Resources.Update;
using DevServer.Assets;
using Engine;
using Engine.Web;

namespace Benchmarks.Loading;

/// <summary>The asset update at its two extremes, very many files and one very large file, and the packer with nothing to do.</summary>
static class UpdateBenchmark
{
    const int Packages = 20;

    public static void RunManyFiles() => With(content => WriteFiles(content, 20_000, ".txt"), _ =>
    {
        // With leaves the manager initialised. Resetting it here lets the first round begin like
        // the later ones, which start after the tidy step.
        AssetUpdateManager.UnInit();
        Ratio.Print("start with 20,000 files up to date, against parsing the same JSON and listing the same folders", static () =>
        {
            AssetUpdateManager.Init();
            AssetUpdateManager.CheckBaseFile([]);
        }, static () =>
        {
            foreach (var file in Directory.GetFiles(AssetUpdateManager.GetAssetPath())
                .Where(static file => Path.GetExtension(file) != ".crc"))
                using (var json = JsonDocument.Parse(File.ReadAllBytes(file))) Visit(json.RootElement);
            foreach (var folder in new DirectoryInfo(AssetUpdateManager.GetAssetPath()).EnumerateDirectories())
                folder.EnumerateFiles().Sum(file => file.Length);
        }, AssetUpdateManager.UnInit);
    });

    public static void RunLargeFile() => With(content =>
    {
        // The rule turns archiving off for all files, since the measurement looks large.bytes up
        // by its own name.
        File.WriteAllText(content + "/packages.json", """{"rules":[{"files":"*","archive":false}]}""");
        File.WriteAllBytes(Directory.CreateDirectory(content + "/packages/p") + "/large.bytes", new byte[100 << 20]);
    }, _ =>
    {
        var info = AssetUpdateManager.GetAssetInfo("p", "large.bytes")!;
        using var client = WebRoute.Open(TimeSpan.FromSeconds(100));
        // Nothing sets this event, so each Wait(1) is just a pause of about a millisecond between
        // looks at the status.
        using var pause = new ManualResetEventSlim();
        Ratio.Print("download 100 MB from loopback, against HttpClient copying to a file", () =>
        {
            var download = new DownloadAssetInfo(info);
            download.m_download_helper.BeginDownLoad(download);
            while (download.Status == ASSET_DOWNLOAD_STATUS.DOWNLOADING) pause.Wait(1);
            // The loop also ends when the status changes for another reason than success, so the
            // loaded size decides whether the round counts.
            if (download.m_loaded_size != info.m_size) throw new InvalidOperationException("The download failed");
        }, () =>
        {
            using var body = client.GetStreamAsync(AssetUpdateManager.GetRealUrl(info)).Result;
            using var file = File.Create(AssetUpdateManager.GetTemporaryName(info));
            body.CopyToAsync(file).Wait();
        }, () => File.Delete(AssetUpdateManager.GetTemporaryName(info)));
    });

    /// <summary>
    /// With has already published these scripts once, so each measured call finds them unchanged.
    /// </summary>
    public static void RunPublishing() => With(content => WriteFiles(content, 1000, ".lua"), server =>
        Ratio.Print("publish 1,000 unchanged scripts, against reading them", () => server.Publish(), () =>
        {
            foreach (var file in Directory.EnumerateFiles(server.Folder + "/file", "*", SearchOption.AllDirectories))
                File.ReadAllBytes(file);
        }));

    static void WriteFiles(string content, int count, string ending)
    {
        // Spreads the files evenly over 20 packages: file 45 lands in packages/p5/ui/view and
        // contains "return 45".
        for (var n = 0; n < count; n++)
            File.WriteAllText($"{Directory.CreateDirectory($"{content}/packages/p{n % Packages}/ui/view")}/file{n}{ending}", $"return {n}");
    }

    /// <summary>
    /// Walks the whole tree and reads each string and number, because JsonDocument decodes values
    /// only on request. Whatever isn't an object, array or string is read as a whole number, so
    /// true, null or 1.5 would throw.
    /// </summary>
    static void Visit(JsonElement json)
    {
        if (json.ValueKind == JsonValueKind.Object) foreach (var member in json.EnumerateObject()) Visit(member.Value);
        else if (json.ValueKind == JsonValueKind.Array) foreach (var item in json.EnumerateArray()) Visit(item);
        else if (json.ValueKind == JsonValueKind.String) json.GetString();
        else json.GetInt64();
    }

    /// <summary>Measures with a client that is up to date with the content.</summary>
    static void With(Action<string> write, Action<AssetServer> measure)
    {
        var root = Directory.CreateTempSubdirectory("client-benchmark-");
        var content = root.CreateSubdirectory("content").FullName;
        write(content);
        Host.Start(new HostOptions { DataFolder = root + "/data" });
        var log = Log.Output;
        Log.Output = TextWriter.Null;
        try
        {
            using var server = new AssetServer(new() { Content = content }, port: 0);
            // The published metadata has to be set before the manager starts and loads, since the
            // update that follows works towards it.
            SvrMetaManager.SetMetaData(server.Publish().Meta);
            AssetUpdateManager.Init();
            AssetUpdateManager.LoadMeta();
            while (!AssetUpdateManager.IsFinishedBaseUpdate()) Host.RunFrame();
            AssetUpdateManager.CheckBaseFile([]);
            measure(server);
        }
        finally
        {
            // The host stops before the folder is deleted because its data folder lies inside.
            // This block also runs when a measurement throws, so the log writer is restored in any
            // case.
            Host.Stop();
            Log.Output = log;
            root.Delete(recursive: true);
        }
    }
}
