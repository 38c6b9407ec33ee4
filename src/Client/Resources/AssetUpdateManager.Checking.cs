using System.Collections;
using Client.Common.Files;
using Client.Common.Timing;
using Client.Script;
using Engine;
using Engine.Routines;
using Protocol.Files;

namespace Client.Resources;

/// <summary>Finding files that were damaged on the device. Without this, one bad script or bundle would break every start from then on.</summary>
static partial class AssetUpdateManager
{
    /// <summary>
    /// Compares each held file with its recorded MD5, on workers, and deletes those that differ; CheckBaseFile then fetches them again.
    /// Run it between Init and LoadMeta, while nothing is being saved.
    /// </summary>
    internal static IEnumerator RemoveDamagedFiles()
    {
        (string Path, string? Md5)[] held =
        [
            .. from package in m_local_file_data?._Dict ?? []
               from file in package.Value?._Dict ?? []
               let name = FileNames.Installed(file.Key)
               where FileNames.IsPlain(package.Key) && FileNames.IsPlain(name)
               select (GetAssetFullName(package.Key, name), IsZipped(file.Key) ? file.Value?.stored_md5 : file.Value?.md5),
        ];
        string[] damaged = [];
        bool isDone = held.Length == 0;
        if (!isDone) Loom.RunAsync(() => damaged = [.. held.AsParallel().Where(static file => Differs(file.Path, file.Md5)).Select(static file => file.Path)], () => isDone = true);
        while (!isDone) yield return Wait.EndOfFrame;
        foreach (string path in damaged)
        {
            Log.Warning(Channel, $"{path} is damaged, and is downloaded again");
            CFileUtil.DeleteFile(path);
        }

        static bool IsZipped(string key) => HasFeature(key.Split(SPLIT).ElementAtOrDefault(1), FEATURE_ZIP);
    }

    static bool Differs(string path, string? md5)
    {
        try
        {
            return md5 != null && Fence.HasFile(path) && ZVUtil.GetFileMd5(path) != md5;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    /// <summary>Whether the manifest says that the device holds this version of the file.</summary>
    static bool WasHeld(AssetInfo info) => GetAssetItem(m_local_file_data, info.m_pkg_name, info.m_asset_key)?.md5 == info.m_md5;
}
