using System.IO.Enumeration;
using Client.App;
using Client.Common.Files;
using Client.Common.Json;
using Client.Resources.Update;
using Engine;
using Protocol.Files;

namespace Client.Resources;

/// <summary>The manifests: what the server has, what the device holds, and what came with the client.</summary>
static partial class AssetUpdateManager
{
    /// <summary>The meta's entry of each package whose archive has been unpacked, under "pkg".</summary>
    static JSONObject m_local_pkg_data = new();

    /// <summary>An archive has been recorded since the package manifest was last saved.</summary>
    static bool pkg_update;

    /// <summary>The files saved since the start. It is small and saved often; the next start merges it into the held files.</summary>
    static LocalPkgDict m_update_file_data = new();

    /// <summary>How many records the update list has gained since it was last saved.</summary>
    static int file_update;

    /// <summary>Null before Init, and again after CheckBaseFile. The save thread reads it too.</summary>
    static volatile StartManifests? s_startManifests;

    /// <summary>
    /// Writes the records that have changed since they were last written, so that a start which is broken off goes on where it was. False
    /// when that failed, or must wait for room on the disk.
    /// </summary>
    public static bool SaveLocalAssetsInfo()
    {
        if (m_disk_full) return false;
        return pkg_update && s_startManifests is { } manifests
            ? SavePackageManifests(manifests.m_local_server_file_data)
            : file_update < 1 || WriteUpdateList();
    }

    static bool WriteUpdateList()
    {
        var isSaved = ManifestFile.Write(GetAssetUpdateFileName(), m_update_file_data);
        if (isSaved) file_update = 0;
        return isSaved;
    }

    /// <summary>Reads a package manifest that came with the client; an empty object when there is none.</summary>
    public static void ReadRawAssetsInfo(ref JSONObject manifest, string path) =>
        manifest = CFileUtil.LoadDecryptString(path) is { Length: > 0 } text
            ? new JSONObject(text)
            : new JSONObject(JSONObject.Type.OBJECT);

    /// <summary>
    /// For developers: lists the keys of a held-file manifest as the files that a build should ship. The settings "StreamJsonInput" and
    /// "StreamJsonOutput" name the two files; without them it reads this device's manifest and writes into the data folder.
    /// </summary>
    public static void UpdateStreamJson()
    {
        var input = ConfigUtil.GetText("StreamJsonInput") ?? GetAssetFileName();
        if (ManifestFile.ReadLocalSerializeJson<LocalPkgDict>(input) is not { } held)
        {
            Log.Error(Channel, $"There is no manifest of held files at {input}: name one in the setting 'StreamJsonInput'");
            return;
        }
        var added = held._Dict.ToDictionary(package => package.Key, package =>
            package.Value?._Dict.Keys.Where(key => !key.EndsWith(SPLIT + ".force.de", StringComparison.Ordinal)).ToArray() ?? []);
        ManifestFile.Export(ConfigUtil.GetText("StreamJsonOutput") ?? Folders.Data + "/asset_streaming_config.json", new { add = added });
    }

    static void ReadManifests()
    {
        pkg_update = false;
        file_update = 0;
        s_unpackedLists.Take();
        m_local_pkg_data = ManifestFile.ReadLocalAssetsInfo(GetAssetPkgName());
        var held = ReadHeldFiles(GetAssetFileName());
        m_update_file_data = ReadHeldFiles(GetAssetUpdateFileName());
        var serverFiles = ManifestFile.ReadLocalSerializeJson<SvrFileDict>(GetSvrFileListUtilityName());

        // The update list is emptied only once its records are safe in the other manifest.
        Merge2MetaJson(held, m_update_file_data);
        var isSafe = m_update_file_data._Dict.Count == 0 && Fence.HasFile(GetAssetFileName())
            || ManifestFile.Write(GetAssetFileName(), held);
        if (isSafe)
        {
            m_update_file_data = new();
            ManifestFile.Write(GetAssetUpdateFileName(), m_update_file_data);
        }

        if (!CheckPkgAndSetRight(ref m_local_pkg_data) || serverFiles == null) serverFiles = StartFromShippedManifests();
        var shipped = ManifestFile.ReadRawSerializeJson<LocalPkgDict>(ASSETS_RELEASE_PATH + ASSET_FILE_NAME);
        s_startManifests = new(held, shipped, serverFiles);
    }

    /// <summary>
    /// Reads a manifest of held files. With a damaged one, files that came in archives would count as missing while their packages
    /// count as current. Deleting the server file list makes the update fetch the archives again.
    /// </summary>
    static LocalPkgDict ReadHeldFiles(string path)
    {
        if (ManifestFile.ReadLocalSerializeJson<LocalPkgDict>(path) is { } held) return held;
        if (!Fence.HasFile(path)) return new();
        CFileUtil.DeleteFile(GetSvrFileListUtilityName());
        CFileUtil.DeleteFile(path);
        return new();
    }

    /// <summary>Takes the shipped package manifest, or an empty one, and returns the server's files that go with it.</summary>
    static SvrFileDict StartFromShippedManifests()
    {
        ReadRawAssetsInfo(ref m_local_pkg_data, ASSETS_RELEASE_PATH + ASSET_PKG_NAME);
        var serverFiles = ManifestFile.ReadRawSerializeJson<SvrFileDict>(ASSETS_RELEASE_PATH + SVR_FILE_LIST_UTILITY_NAME);
        if (CheckPkgAndSetRight(ref m_local_pkg_data) && serverFiles != null)
        {
            SavePackageManifests(serverFiles);
            return serverFiles;
        }
        m_local_pkg_data = new JSONObject(JSONObject.Type.OBJECT);
        return new SvrFileDict();
    }

    /// <summary>The package manifest goes last: it declares packages up to date, which is true only with their lists saved.</summary>
    static bool SavePackageManifests(SvrFileDict serverFiles)
    {
        // The update list is written even if it hasn't changed, because its last write may have failed.
        var isSaved = WriteUpdateList() && ManifestFile.Write(GetSvrFileListUtilityName(), serverFiles)
            && ManifestFile.Write(GetAssetPkgName(), m_local_pkg_data);
        pkg_update = !isSaved;
        return isSaved;
    }

    static bool CheckDataValid(JSONObject? packages) =>
        packages is { IsTable: true }
            && packages.AsTable.Values.All(entry => entry.IsTable() && entry["md5"].IsAny() && entry["size"].IsAny());

    /// <summary>An invalid package manifest is replaced by an empty one, and nothing in the save folder is trusted any more.</summary>
    static bool CheckPkgAndSetRight(ref JSONObject manifest)
    {
        if (CheckDataValid(manifest["pkg"])) return true;
        manifest = new JSONObject(JSONObject.Type.OBJECT);
        CleanLocalAsset();
        return false;
    }

    static void CleanLocalAsset()
    {
        if (!Const.IS_RELEASE || !Fence.HasFolder(GetAssetPath())) return;
        FileGuard.Run(() => Array.ForEach(Directory.GetFiles(GetAssetPath(), "*", SearchOption.AllDirectories), CFileUtil.DeleteFile));
    }

    /// <summary>
    /// A file's new record also replaces those under keys with other features, since all of them name the same stored file.
    /// </summary>
    static void Merge2MetaJson(LocalPkgDict target, LocalPkgDict source)
    {
        foreach (var (package, files) in source._Dict)
        {
            var merged = FilesOf(target, package);
            var newer = files?._Dict ?? [];
            var names = newer.Keys.Select(FileNames.Installed).ToHashSet();
            foreach (var key in merged.Keys)
                if (!newer.ContainsKey(key) && names.Contains(FileNames.Installed(key))) merged.Remove(key);
            foreach (var (key, item) in newer) merged[key] = item;
        }
    }

    /// <summary>Adds the package to the manifest when it is missing.</summary>
    static Dictionary<string, LocalFileItem> FilesOf(LocalPkgDict manifest, string package)
    {
        if (manifest._Dict.GetValueOrDefault(package) is not { } files)
        {
            files = new();
            manifest._Dict[package] = files;
        }
        return files._Dict;
    }

    static LocalFileItem? GetAssetItem(LocalPkgDict? manifest, string package, string key) =>
        manifest?._Dict.GetValueOrDefault(package)?._Dict.GetValueOrDefault(key);

    /// <summary>Sets a single file's local state from the manifests. The save thread calls it too.</summary>
    /// <param name="stored">What ListStored gave for the file's package.</param>
    static void InitAssetInfoStatus(AssetInfo info, HashSet<string> stored)
    {
        // Read once, because the main thread may drop the manifests meanwhile.
        var manifests = s_startManifests;
        var shipped = manifests?.m_raw_file_data;
        var saved = manifests?.m_local_file_data;
        info.m_is_local = FindState();

        int FindState()
        {
            if (info.m_asset_type == ASSET_TYPE.PKG) return LocalState.Missing;
            if (Lists(shipped, info.m_asset_key)) return LocalState.Shipped;
            if (Lists(saved, info.m_asset_key) && stored.Contains(info.m_asset_name)) return LocalState.Saved;
            var zipKey = info.m_asset_name + FEATURE_ZIP + SPLIT + info.m_param;
            return Lists(shipped, zipKey) ? LocalState.ShippedZip : LocalState.Missing;
        }

        bool Lists(LocalPkgDict? manifest, string key) =>
            GetAssetItem(manifest, info.m_pkg_name, key) is { } item && item.md5 == info.m_md5;
    }

    /// <summary>The names of the package's files in the save folder that aren't empty.</summary>
    static HashSet<string> ListStored(string package)
    {
        var folder = GetAssetFullName(package, "");
        HashSet<string> names = [];
        if (!FileNames.IsPlain(package) || !Fence.HasFolder(folder)) return names;
        FileGuard.Run(() => names.UnionWith(new FileSystemEnumerable<string>(folder, static (ref entry) => entry.FileName.ToString(),
            new() { AttributesToSkip = 0 })
        {
            ShouldIncludePredicate = static (ref entry) => !entry.IsDirectory && entry.Length > 0,
        }));
        return names;
    }
}
