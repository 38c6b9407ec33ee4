using System.Text;
using Client.Resources;
using Testing;

namespace Client.Tests.Update;

/// <summary>A client, an asset server, and content in which a file's name says how it is delivered.</summary>
public abstract class UpdateTest : Headless
{
    int _seen;

    protected UpdateTest() => WriteContent("packages.json", """
        { "version": "2.5", "base_version": "7", "rules": [
          { "files": "*/forced*", "features": ".force", "archive": false },
          { "files": "*/zipped*", "features": ".force.zip", "archive": false },
          { "files": "*/optional*", "features": ".force.option", "archive": false },
          { "files": "*later*", "archive": false },
          { "files": "*/copy*", "ship": "copy" },
          { "files": "*/shipzip*", "ship": "zip", "archive": false } ] }
        """);

    /// <summary>The path is "package/path".</summary>
    protected void Write(string path, string text) => WriteContent("packages/" + path, text);

    /// <summary>What the server was asked for since the last call, sorted.</summary>
    protected string[] NewRequests()
    {
        var requests = Assets.Requests[_seen..];
        _seen += requests.Length;
        return [.. requests.Select(request => request.ToString()).Order(StringComparer.Ordinal)];
    }

    protected void RestartAndUpdate()
    {
        Restart();
        UpdateAssets();
    }

    protected static bool Ask(string package, string name, int priority = 10) =>
        AssetUpdateManager.IsAssetDownloaded(package, name, true, priority);

    protected static void Fetch(string package, string name) => PlayUntil(() => Ask(package, name));

    protected static string Read(string package, string name) =>
        Encoding.UTF8.GetString(new Load(package, name, true).bytes ?? "missing"u8.ToArray());

    protected static int StateOf(string package, string name) => AssetUpdateManager.GetAssetInfo(package, name)!.m_is_local;

    /// <summary>The names of the files in a package's folder on the device, sorted.</summary>
    protected static string[] Stored(string package) =>
        [.. Directory.GetFiles(AssetUpdateManager.GetAssetFullName(package, "")).Select(path => Path.GetFileName(path))
            .Order(StringComparer.Ordinal)];
}
