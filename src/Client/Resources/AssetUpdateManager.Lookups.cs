using System.Globalization;
using Client.Common.Containers;
using Client.Common.Json;
using Client.Resources.Update;
using Protocol.Files;

namespace Client.Resources;

/// <summary>The asset dictionary: its entries, and the look-ups that every loader uses.</summary>
static partial class AssetUpdateManager
{
    const string SPLIT = FileNames.KeySeparator;

    /// <summary>The file belongs to the base update.</summary>
    const string FEATURE_FORCE = ".force";

    /// <summary>The server offers the file inside a zip.</summary>
    const string FEATURE_ZIP = ".zip";

    /// <summary>The game runs without the file.</summary>
    internal const string FEATURE_OPTION = ".option";

    const int ArchivePriority = 1;

    /// <summary>The endings that are tried for a name without one, in this order.</summary>
    static readonly string[] s_probed = [".lua", ".png", ".txt", ".assetbundle"];

    /// <summary>By package, then by asset name.</summary>
    static readonly Dictionary<string, Dictionary<string, AssetInfo>> m_asset_dict = [];

    /// <summary>The dictionary itself, not a copy.</summary>
    public static Dictionary<string, Dictionary<string, AssetInfo>> GetSvrFileList() => m_asset_dict;

    /// <summary>Ignores the name's case.</summary>
    public static AssetInfo? GetAssetInfo(string? package, string? name) => Find(package, name?.ToLowerInvariant());

    /// <summary>The name must be in lower case.</summary>
    public static bool HasAssetKey(string? package, string? name) => Find(package, name) != null;

    /// <summary>The name must be in lower case. Empty without an entry.</summary>
    public static string GetAssetKey(string? package, string? name) => Find(package, name)?.m_asset_key ?? "";

    /// <summary>Where the asset is read from: its shipped copy or its place in the save folder. Empty without an entry.</summary>
    public static string GetAssetLoadFullPath(string package, string name) => GetAssetInfo(package, name) switch
    {
        null => "",
        { m_asset_type: ASSET_TYPE.FILE, m_is_local: LocalState.Shipped } => GetShippedName(package, name),
        _ => GetAssetFullName(package, name),
    };

    /// <summary>
    /// Returns the kind of an asset, and where it lies on the device. An asset that isn't there is requested, and the answer is NONE with
    /// an empty path.
    /// The name comes back in lower case and, if it had no ending, with the one that was found.
    /// </summary>
    public static AssetType GetAssetType(out string path, string? package, ref string name)
    {
        path = "";
        name = name?.ToLowerInvariant() ?? "";
        if (string.IsNullOrEmpty(package) || name == "") return AssetType.NONE;
        var isOnDevice = name.Contains('.') ? IsAssetDownloaded(package, name, true, BundleFile.Urgent) : Probe(package, ref name);
        if (!isOnDevice) return AssetType.NONE;
        path = GetAssetLoadFullPath(package, name);
        return TypeOf(name);
    }

    static bool Probe(string package, ref string name)
    {
        foreach (var ending in s_probed)
        {
            if (!IsAssetDownloaded(package, name + ending, true, BundleFile.Urgent)) continue;
            name += ending;
            return true;
        }
        return false;
    }

    /// <summary>The text after the first dot decides: "game.bytes.txt" is bytes.</summary>
    static AssetType TypeOf(string name)
    {
        var rest = name.AsSpan(name.IndexOf('.') + 1);
        return (rest.IndexOf('.') is >= 0 and var dot ? rest[..dot] : rest) switch
        {
            "lua" => AssetType.LUA,
            "txt" => AssetType.TEXT,
            "png" => AssetType.TEXTURE,
            "assetbundle" => AssetType.ASSETBUNDLE,
            "bytes" => AssetType.BYTES,
            _ => AssetType.NONE,
        };
    }

    public static JSONObject AssetInfoToJson(AssetInfo info)
    {
        var json = new JSONObject(JSONObject.Type.OBJECT);
        json.AddField("key", JSONObject.StringJson(info.m_asset_name + SPLIT + info.m_param));
        json.AddField("md5", JSONObject.StringJson(info.m_md5));
        json.AddField("size", info.m_size);
        json.AddField("ts", info.m_timestamp);
        return json;
    }

    public static LocalFileItem AssetInfoToLocalItem(AssetInfo info) =>
        new() { md5 = info.m_md5, size = info.m_size, stored_md5 = info.StoredMd5 };

    /// <summary>Sets the state of the dictionary's entry for the same file.</summary>
    internal static void UpdateAssetInfoStatus(AssetInfo info, int state)
    {
        if (Find(info.m_pkg_name, info.m_asset_name) is { } entry) entry.m_is_local = state;
    }

    internal static bool HasFeature(string? parameter, string feature) => parameter?.Contains(feature, StringComparison.Ordinal) == true;

    /// <summary>
    /// Adds the entry unless its name has one, and returns the entry that the dictionary holds. Null for a name that isn't safe as a path.
    /// </summary>
    internal static AssetInfo? AddAssetDict(AssetInfo info)
    {
        if (!HasSafeNames(info)) return null;
        var entries = m_asset_dict.GetOrCreate(info.m_pkg_name);
        return entries.TryAdd(info.m_asset_name, info) ? info : entries[info.m_asset_name];
    }

    static AssetInfo? Find(string? package, string? name) =>
        package != null && name != null && m_asset_dict.TryGetValue(package, out var entries)
            && entries.TryGetValue(name, out var info) ? info : null;

    /// <summary>The entry of a single file. Any thread may call.</summary>
    static AssetInfo ParseAssetInfo(SvrFileItem item, string package, string key)
    {
        var parts = key.Split(SPLIT);
        var info = new AssetInfo
        {
            m_pkg_name = package,
            m_asset_key = key,
            m_asset_name = parts.Length > 1 ? parts[0] : "",
            m_param = parts.Length > 1 ? parts[1] : "",
            m_md5 = item.md5,
            m_size = item.size,
            m_timestamp = item.ts,
        };
        info.m_priority = GetAssetInfoPriority(info);
        return info;
    }

    static SvrFileItem ParseFileItem(JSONObject? item) =>
        new() { md5 = Text(item, "md5"), size = Number(item, "size"), ts = Number(item, "ts") };

    /// <summary>The entry of a package's archive, from the package's member of the meta.</summary>
    static AssetInfo ParseAssetPkgInfo(JSONObject? item, string package, string archive) => new()
    {
        m_pkg_name = package,
        m_asset_name = archive,
        m_asset_type = ASSET_TYPE.PKG,
        m_param = FEATURE_ZIP,
        m_md5 = Text(item, "md5"),
        m_size = Number(item, "size"),
        m_timestamp = long.TryParse(Text(item, "ts"), CultureInfo.InvariantCulture, out var stamp) ? stamp : Number(item, "ts"),
        m_priority = ArchivePriority,
    };

    static int GetAssetInfoPriority(AssetInfo info) => HasFeature(info.m_param, FEATURE_FORCE) ? BundleFile.Urgent : 0;
}
