using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Client.Diagnostics;
using Engine;

namespace Client.Resources.Packs;

/// <summary>
/// The index of the asset pack that the store delivers with the app. The pack has one file for each of six packages, in which
/// that package's bundles lie one after the other. Main thread only.
/// </summary>
sealed class GooglePackConfig
{
    /// <summary>The folder of the packs in the authoring project.</summary>
    public const string PackFolder = "AssetGoogle";
    public const string AssetsConfig = "google_assets_config.txt";
    public const string TargetPackName = "TargetGooglePacks";

    /// <summary>The packages whose bundles may lie in the pack.</summary>
    public static readonly string[] Packages = ["3dui", "dyn_resource_icon", "music", "spriteatlas", "ui", "fightgame"];

    static GooglePackConfig? m_instance;

    readonly Dictionary<string, GpkgInfo> m_packInfoDict = [];
    bool m_isReadConfig;

    /// <summary>When false, no package counts as registered.</summary>
    public bool m_useGooglePack = true;

    public static GooglePackConfig self
    {
        get
        {
            if (m_instance == null)
            {
                m_instance = new GooglePackConfig();
                m_instance.OnInitialize();
            }
            return m_instance;
        }
    }

    public IAssetDelivery Delivery { get; set; } = new FolderDelivery();

    void OnInitialize()
    {
        foreach (var package in Packages) RegPack("", package, "AssetSvr/Android/" + package);
    }

    /// <summary>Throws if the key is registered already.</summary>
    public void RegPack(string tag, string pkgName, string pkgDir) =>
        m_packInfoDict.Add(GetPackName(tag, pkgName), new GpkgInfo($"{GetPackRootDirEditor()}/{pkgDir}"));

    /// <summary>A package's key, which is also the name of its file in the pack.</summary>
    public static string GetPackName(string? tag, string pkgName) =>
        (tag + pkgName.Replace("_", "", StringComparison.Ordinal)).ToLowerInvariant();

    /// <summary>Whether the package is registered; the store may not have delivered it.</summary>
    public static bool HasPackage(string tag, string pkgName) => self.m_useGooglePack
        && self.m_packInfoDict.ContainsKey(GetPackName(tag, pkgName));

    /// <summary>Whether the pack is on the device and holds the bundle. Unlike GetAssetInfoAndLocation, it doesn't log a miss.</summary>
    public static bool Holds(string tag, string pkgName, string assetPath) =>
        HasPackage(tag, pkgName) && self.Packs[GetPackName(tag, pkgName)].assetInfoDict.ContainsKey(assetPath)
            && GetAssetInfoAndLocation(tag, pkgName, assetPath, out _, out _);

    /// <summary>The registered packages with their bundles. The index is read at the first use, and tried only once.</summary>
    Dictionary<string, GpkgInfo> Packs
    {
        get
        {
            if (m_isReadConfig) return m_packInfoDict;
            m_isReadConfig = true;
            ReadAssetsConfig();
            return m_packInfoDict;
        }
    }

    /// <summary>Throws for an index that can't be read.</summary>
    public void ReadAssetsConfig()
    {
        if (Delivery.GetAssetLocation(TargetPackName, AssetsConfig) is not { } location)
        {
            Debuger.LogRoutineError($"[GAP] Load {AssetsConfig} failed");              // a client without a pack is healthy
            return;
        }
        using var index = new PartialStream(location.Path, FileMode.Open, FileAccess.Read, FileShare.Read, 4096, (long)location.Offset,
            (long)location.Size, AssetsConfig);
        foreach (var pack in JsonSerializer.Deserialize<AssetConfig>(index)?.packs ?? [])
        {
            if (pack?.name == null || !m_packInfoDict.TryGetValue(pack.name, out var package)) continue;
            foreach (var asset in pack.assets ?? [])
                if (asset?.path != null) package.assetInfoDict[asset.path] = asset;
        }
    }

    public static bool GetAssetInfoAndLocation(string tag, string pkgName, string assetPath, [NotNullWhen(true)] out AssetInfo? info,
        [NotNullWhen(true)] out AssetLocation? location)
    {
        info = null;
        location = null;
        var key = GetPackName(tag, pkgName);
        if (!self.Packs.TryGetValue(key, out var package) || !package.assetInfoDict.TryGetValue(assetPath, out info))
        {
            Debuger.LogError(
                $"[GAP] GetAssetInfo Failed, can not find {(package == null ? "pack" : "asset")} info, packName={key}, "
                    + $"assetPath={assetPath}");
            return false;
        }
        location = self.Locate(key, package);
        return location != null;
    }

    /// <summary>Reads the index and finds all packages now, instead of at their first use.</summary>
    public static void PreloadDependData()
    {
        if (!self.m_useGooglePack) return;
        foreach (var (key, package) in self.Packs) self.Locate(key, package);
    }

    AssetLocation? Locate(string key, GpkgInfo package) => package.packLocation ??= Delivery.GetAssetLocation(TargetPackName, key);

    public static string GetPackRootDirEditor() => $"{Path.GetDirectoryName(Folders.Content)}/{PackFolder}";

    public static string GetTargetPackDirEditor() => $"{GetPackRootDirEditor()}/{TargetPackName}";

    /// <summary>All files in and below a folder, without those that editors and file browsers leave there.</summary>
    public static string[] SearchFilesFormFolder(string folder) =>
    [
        .. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Where(file => !file.EndsWith(".meta", StringComparison.Ordinal) && !file.EndsWith(".DS_Store", StringComparison.Ordinal))
            .Select(file => file.Replace('\\', '/')),
    ];

    /// <summary>Does nothing: the packer writes the index.</summary>
    public static void GeneratePackConfig() { }

    /// <summary>One registered package.</summary>
    sealed record GpkgInfo(string packPathEditor)
    {
        public AssetLocation? packLocation { get; set; }
        public Dictionary<string, AssetInfo> assetInfoDict { get; } = [];
    }

    // The index file; the members' names are its JSON keys.

    public sealed record AssetConfig(AssetPack?[]? packs);

    public sealed record AssetPack(string? name, AssetInfo?[]? assets);

    /// <summary>One bundle in its package's file. The key of the offset really is "offet".</summary>
    public sealed record AssetInfo(string? path, long offet, long size);
}
