using Client.Data;
using Client.Resources.Pools;
using Testing;

namespace Client.Tests.Bundles;

/// <summary>
/// A logged-in client with its pools, and an asset server. A bundle whose name holds "later" is fetched on
/// demand; all others come with the update.
/// </summary>
public abstract class BundleTest : Headless
{
    protected const string Picture = """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="4"><rect width="8" height="4" fill="red"/></svg>""";

    protected BundleTest() => WriteContent("packages.json", """
        { "rules": [{ "files": "*later*", "archive": false }, { "files": "*packed*", "ship": "pack" }, { "files": "*copied*", "ship": "copy" }] }
        """);

    private protected static ObjectPoolPro Pool(string name = POOL_TYPE.Prefab) => ResMgr.pool_dic[name];

    /// <summary>Writes one source file into a bundle; by default an empty template that is named like the bundle.</summary>
    protected void WriteBundle(string package, string path, string? file = null, string? content = null)
    {
        file ??= Path.GetFileName(path) + ".template.json";
        WriteContent($"packages/{package}/{path}.bundle/{file}", content ?? (file.EndsWith(".svg", StringComparison.Ordinal) ? Picture : $$"""{ "name": "{{file.Split('.')[0]}}", "RectTransform": {} }"""));
    }

    protected void Start()
    {
        UpdateAssets();
        ResMgr.Init();
        BinDatabase.LoginOver = true;
    }

    protected int RequestsFor(string file) => Assets.Requests.Count(request => request.Name == file);
}
