using Client.Common.Files;
using Client.Common.Json;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Resources.Update;
using Client.Script;
using Engine;
using Protocol.Files;

namespace Client.Resources;

/// <summary>
/// Getting files into the save folder: from downloads and archives on the save thread, from shipped zips on the main thread.
/// </summary>
static partial class AssetUpdateManager
{
    const int UnpackAttempts = 5;

    /// <summary>
    /// Checks a temporary file's MD5 and moves or unpacks it into place; the temporary file is gone afterwards.
    /// Runs on the save thread. Errors of the disk, a full one among them, come out as exceptions.
    /// </summary>
    public static bool MovePreAssetToDisk(AssetInfo info)
    {
        string target = GetAssetFullName(info), temporary = GetTemporaryName(info);
        if (!Fence.HasFile(temporary))
        {
            Log.Error(Channel, "[Download]asset error: " + target);
            return false;
        }
        try
        {
            var md5 = ZVUtil.GetFileMd5(temporary);
            if (md5 != info.m_md5)
            {
                Log.Error(Channel, $"[Download]asset length error:{target}, need:, md5 need:{info.m_md5}, md5 download:{md5}");
                return false;
            }
            if (info.m_asset_type == ASSET_TYPE.PKG)
                return Enumerable.Range(0, UnpackAttempts).Any(_ => Unpack(temporary, () => UnZipForce(info)));
            if (HasFeature(info.m_param, FEATURE_ZIP))
            {
                if (!Unpack(temporary, () => CFileUtil.ExtractFirst(temporary, target))) return false;
                info.StoredMd5 = ZVUtil.GetFileMd5(target);
                return true;
            }
            WholeFile.Replace(Fence.Writing(temporary), Fence.Writing(target));
            return true;
        }
        finally
        {
            CFileUtil.DeleteFile(temporary);
        }
    }

    /// <summary>Turns every failure into false, except a full disk: no new attempt helps against that.</summary>
    static bool Unpack(string archive, Func<bool> work)
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is InvalidDataException or IOException && !DiskFull.Caused(error))
        {
            Log.Error(Channel, $"{archive} can't be unpacked: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Unpacks a package archive, and saves those of its files that the device lacks. Files that were saved before a failure stay.
    /// </summary>
    static bool UnZipForce(AssetInfo archive)
    {
        string package = archive.m_pkg_name, listName = $"op_{package}.json";
        List<string> keys = [];
        try
        {
            CFileUtil.ExtractPackage(GetTemporaryName(archive), package, keys);
            var list = new JSONObject(keys.Contains(listName)
                ? File.ReadAllBytes(GetAssetFullName(package, listName + PERSIST_EXP))
                : null, is_bin: false);
            if (list["file_list"] is not { IsTable: true } files) throw new InvalidDataException($"it holds no valid {listName}");

            var stored = ListStored(package);
            List<DownloadedAssetInfo> saved = [];
            foreach (var key in keys.Where(key => key != listName))
            {
                var info = ParseAssetInfo(
                    ParseFileItem(files[key] ?? throw new InvalidDataException($"{listName} doesn't list {key}")), package, key);
                if (!HasSafeNames(info)) continue;
                InitAssetInfoStatus(info, stored);
                if (info.m_is_local is LocalState.Saved or LocalState.Shipped) continue;
                if (!MovePreAssetToDisk(info)) return false;
                saved.Add(new(info, m_is_local: true, 0));
            }
            SaveServerFileList(list, package);
            AddDownloadedInfoList(saved);
            return true;
        }
        finally
        {
            foreach (var key in keys) CFileUtil.DeleteFile(GetAssetFullName(package, FileNames.Installed(key) + PERSIST_EXP));
        }
    }

    /// <summary>
    /// Unpacks the asset's shipped zip if it has one. Once the asset has been requested, the zip is known to be damaged and is left alone.
    /// </summary>
    static bool HasLocalTakeOver(AssetInfo info) =>
        info is { m_asset_type: ASSET_TYPE.FILE, m_is_local: LocalState.ShippedZip }
            && !s_pending.m_wait_download_list.ContainsKey(info.Identity) && Raw2Local(info);

    static bool Raw2Local(AssetInfo info)
    {
        var zipName = info.m_asset_name + FEATURE_ZIP;
        CFileUtil.CreateDirectory(GetAssetFullName(info.m_pkg_name, ""));
        if (LoadRawObject(GetShippedName(info.m_pkg_name, zipName)) is not { } zip
            || !CFileUtil.UnCompressBytes(zip, GetAssetFullName(info)))
        {
            Log.Error(Channel, "[Raw To Local] Fail:" + zipName);
            return false;
        }
        if (HasFeature(info.m_param, FEATURE_ZIP)) FileGuard.Run(() => info.StoredMd5 = ZVUtil.GetFileMd5(GetAssetFullName(info)));
        AddDownloadedInfoList([new(info, m_is_local: true, 0)]);
        ProcessAssetsFileInfoUpdate();
        Debuger.LogRoutineError($"[Raw To Local]{info.m_pkg_name},{info.m_asset_name},{info.m_md5}");
        return true;
    }

    /// <summary>The bytes of a shipped zip. Bundles are stored plain inside it, so there is nothing to unscramble.</summary>
    static byte[]? LoadRawObject(string path) => CFileUtil.LoadObject(path);

    /// <summary>
    /// Writes the bytes as the asset's file, without recording it. After a failure there is no file. Any thread may call.
    /// </summary>
    public static bool SaveAssetFromRaw(byte[]? bytes, AssetInfo info) => bytes != null && HasSafeNames(info)
        && SaveFile(bytes, GetAssetFullName(info));

    static bool SaveFile(byte[] bytes, string path)
    {
        try
        {
            if (!CFileUtil.SaveObject(bytes, path)) return false;
            var file = new FileInfo(path);
            if (file.Exists && file.Length == bytes.Length) return true;
            var text = $"[Download]save dynamic file fail, expect len:{bytes.Length}{(file.Exists ? file.Length : null)},{path}";
            Debuger.LogError(text);
            UDPSender.sendMessageOnlyDeviceid(text);
            CFileUtil.DeleteFile(path);
        }
        catch (Exception error)
        {
            Debuger.LogError("[Download]save to disk exception:" + error.Message);
            CrashReportManager.AddException(error);
        }
        return false;
    }
}
