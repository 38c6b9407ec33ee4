using System.Collections;
using System.Text.Json;
using Client.App;
using Client.Common.Files;
using Client.Common.Timing;
using Client.Resources.Packs;
using Client.Resources.Update;
using Client.Script;
using Engine;
using Engine.Content;
using Engine.Routines;
using Protocol.Files;

namespace Client.Resources;

/// <summary>
/// Finding files that were damaged on the device. Without this, one bad script or bundle would break every start from then on.
/// </summary>
static partial class AssetUpdateManager
{
    /// <summary>The files that this start found damaged.</summary>
    static readonly HashSet<(string Package, string Key)> s_damaged = [];

    /// <summary>
    /// AssetBundle.DamagedReads after this start's check; null before it, and once the player has been told of later damage.
    /// </summary>
    static int? s_knownDamagedReads;

    /// <summary>
    /// Compares each held and each shipped file with its recorded MD5, on workers. It deletes the held ones that differ and forgets the
    /// shipped ones; CheckBaseFile then fetches them again. Run it between Init and LoadMeta, while nothing is being saved.
    /// </summary>
    internal static IEnumerator RemoveDamagedFiles()
    {
        var manifests = s_startManifests;

        // A shipped zip is left out: it has check sums of its own, which are compared when it is unpacked.
        RecordedFile[] files =
        [
            .. Recorded(manifests?.m_local_file_data, isShipped: false),
            .. Recorded(manifests?.m_raw_file_data, isShipped: true)
                .Where(static file => !file.Path.EndsWith(FEATURE_ZIP, StringComparison.Ordinal)).Select(LocateInPack),
        ];
        RecordedFile[] damaged = [];
        var isDone = files.Length == 0;
        if (!isDone) Loom.RunAsync(() => damaged = [.. files.AsParallel().Where(Differs)], () => isDone = true);
        while (!isDone) yield return Wait.EndOfFrame;
        s_damaged.Clear();
        s_knownDamagedReads = AssetBundle.DamagedReads;
        foreach (var file in damaged)
        {
            Log.Warning(Channel, $"{file.Path} is damaged, and a download replaces it");
            s_damaged.Add((file.Package, file.Key));
            if (file.IsShipped) FilesOf(manifests!.m_raw_file_data!, file.Package).Remove(file.Key);
            else CFileUtil.DeleteFile(file.Path);
        }
    }

    /// <summary>A bundle that stayed open through a reload still reads the damaged file, so its owner must close it.</summary>
    internal static bool WasDamaged(AssetInfo info) => s_damaged.Contains((info.m_pkg_name, info.m_asset_key));

    /// <summary>Tells once in a run that a bundle was damaged after the start's check. Only the next start mends it.</summary>
    internal static void TellNewDamage()
    {
        if (!(AssetBundle.DamagedReads > s_knownDamagedReads)) return;
        s_knownDamagedReads = null;
        MsgManager.Broadcast(MsgHelper.Action("system", "action_file_damaged"));
    }

    static IEnumerable<RecordedFile> Recorded(LocalPkgDict? manifest, bool isShipped) =>
        from package in manifest?._Dict ?? []
        from file in package.Value?._Dict ?? []
        let name = FileNames.Installed(file.Key)
        where FileNames.IsPlain(package.Key) && FileNames.IsPlain(name)
        let isZipped = HasFeature(file.Key.Split(SPLIT).ElementAtOrDefault(1), FEATURE_ZIP)
        let path = isShipped ? GetShippedName(package.Key, name) : GetAssetFullName(package.Key, name)
        select new RecordedFile(package.Key, file.Key, path, isZipped ? file.Value?.stored_md5 : file.Value?.md5, isShipped);

    /// <summary>A shipped bundle that has no file of its own lies in the store's pack. Main thread only.</summary>
    static RecordedFile LocateInPack(RecordedFile file)
    {
        if (!GooglePackConfig.HasPackage("", file.Package) || Fence.HasFile(file.Path)) return file;
        var name = Path.GetFileName(file.Path);
        try
        {
            if (GooglePackConfig.Holds("", file.Package, name)
                && GooglePackConfig.GetAssetInfoAndLocation("", file.Package, name, out var info, out var pack))
                return file with
                {
                    OpenInPack = () => new PartialStream(pack.Path, FileMode.Open, FileAccess.Read, FileShare.Read, 4096,
                        (long)pack.Offset + info.offet, info.size, name),
                };
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning(Channel, $"The index of the asset pack is damaged: {error.Message}");
        }
        return file with { IsLost = true };
    }

    static bool Differs(RecordedFile file)
    {
        if (file.IsLost || file.Md5 == null) return file.IsLost;
        try
        {
            using var packed = file.OpenInPack?.Invoke();
            if (packed != null) return ZVUtil.GetStreamMd5(packed) != file.Md5;
            return Fence.HasFile(file.Path) && ZVUtil.GetFileMd5(file.Path) != file.Md5;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return true;
        }
    }

    /// <summary>Whether a manifest says that the device holds this version of the file.</summary>
    static bool WasHeld(AssetInfo info) =>
        GetAssetItem(s_startManifests?.m_local_file_data, info.m_pkg_name, info.m_asset_key)?.md5 == info.m_md5 || WasDamaged(info);

    sealed record RecordedFile(string Package, string Key, string Path, string? Md5, bool IsShipped, Func<Stream>? OpenInPack = null,
        bool IsLost = false);
}
