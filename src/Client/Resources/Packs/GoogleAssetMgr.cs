using System.Collections;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Engine.Content;
using Engine.Objects;
using FG_EventSystemMgr = ZorvGame.FG_EventSystemMgr;
using FG_GameEvent = ZorvGame.FG_GameEvent;

namespace Client.Resources.Packs;

/// <summary>
/// Opens bundles straight from the files of the store's asset pack. A bundle path here has "@" for "/".
/// A bundle that the pack doesn't hold is logged and answered with null; a damaged one throws, except in a stepwise load.
/// Main thread only.
/// </summary>
sealed class GoogleAssetMgr : Behaviour
{
    const string Prefix = "[GoogleAssetMgr] ";

    /// <summary>How many streams GetAssetStream has handed out since the start.</summary>
    public static int TotalStreamCount;

    static readonly Dictionary<AssetBundle, Stream> ab2StreamDic = [];
    static readonly List<ABRequest2StreamData> allABRequestList = [];
    static GoogleAssetMgr? m_instance;
    static bool isInitListener;

    readonly Dictionary<string, AssetPkg> m_loadingTask = [];

    public static GoogleAssetMgr self
    {
        get
        {
            if (m_instance == null)
                m_instance = new SceneObject(nameof(GoogleAssetMgr)) { SurvivesSceneSwitch = true }.Add<GoogleAssetMgr>();
            if (!isInitListener) FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.AssetBundle_Unload, OnAssetBundleUnload);
            isInitListener = true;
            return m_instance;
        }
    }

    public static bool HasPackage(string tag, string assetPackName) => GooglePackConfig.HasPackage(tag, assetPackName);

    protected override void OnDestroy() => m_instance = null;

    // ---- opening

    public static AssetBundle? LoadAssetBundle(string tag, string? assetPackName, string? assetBundlePath) =>
        Open(nameof(LoadAssetBundle), tag, assetPackName, assetBundlePath);

    public static BundleRequest? LoadAssetBundleAsync(string tag, string? assetPackName, string? assetBundlePath) =>
        Open(nameof(LoadAssetBundleAsync), tag, assetPackName, assetBundlePath) is { } bundle ? new BundleRequest(bundle) : null;

    static AssetBundle? Open(string caller, string tag, string? package, string? path)
    {
        if (string.IsNullOrEmpty(package) || string.IsNullOrEmpty(path))
            Debuger.LogError($"{Prefix}{caller} failed, assetPackName or assetBundlePath is nil");
        else if (self.Find(tag, package, path) is { } place) return Open(place, path);
        else Debuger.LogError(Prefix + "LoadAssetBundle failed, GetAssetStream is nil");
        return null;
    }

    /// <summary>The bundle gets the name that it would have as a downloaded file, so that other bundles can refer to it.</summary>
    static AssetBundle Open(Place place, string path) =>
        AssetBundle.Open(place.Open(path), path.Replace(AssetBundle.Ending, "", StringComparison.Ordinal).Replace('@', '%'));

    /// <summary>
    /// A stepwise load, shared by all who ask for the same bundle before it is done. Each onFinish is called once, with null on failure.
    /// </summary>
    public static void LoadAssetBundle(string tag, string? assetPackName, string? assetBundlePath, Callback<float>? onProgress,
        Callback<AssetBundle?>? onFinish)
    {
        if (string.IsNullOrEmpty(assetPackName) || string.IsNullOrEmpty(assetBundlePath))
        {
            onFinish?.Invoke(null);
            return;
        }
        var key = $"{tag}#{assetPackName}#{assetBundlePath}";
        var isNew = self.m_loadingTask.TryAdd(key, new AssetPkg(tag, assetPackName, assetBundlePath));
        var task = self.m_loadingTask[key];
        task.onProgress += onProgress;
        task.onFinish += onFinish;
        if (isNew) self.StartRoutine(self.CoLoadAssetPack(key, task));
    }

    IEnumerator CoLoadAssetPack(string key, AssetPkg task)
    {
        var request = StartOpen(key, task);
        while (request is { IsDone: false })
        {
            task.onProgress.CallAll(request.Progress * 0.5f + 0.5f);
            yield return null;
        }
        task.assetBundle = request?.Bundle;
        m_loadingTask.Remove(key);              // first, so that a callback can start a new attempt
        task.onFinish.CallAll(task.assetBundle);
    }

    BundleRequest? StartOpen(string key, AssetPkg task)
    {
        try
        {
            if (Find(task.tag, task.assetPackName, task.assetBundlePath) is { } place)
                return new BundleRequest(Open(place, task.assetBundlePath));
            Debuger.LogError($"{Prefix}CoLoadAssetPack failed, GetAssetStream is nil, key={key}");
        }
        catch (Exception e)
        {
            Debuger.LogError($"{Prefix}CoLoadAssetPack Error, LoadFromMemoryAsync is nil, key={key}\n{e.Message}");
        }
        return null;
    }

    // ---- a bundle's bytes

    Place? Find(string tag, string package, string path, string logPrefix = "GoogleAssetMgr ")
    {
        if (!GooglePackConfig.GetAssetInfoAndLocation(tag, package, path, out var info, out var location)) return null;
        var offset = (long)location.Offset + info.offet;
        if (offset >= 0 && info.size > 0) return new Place(location.Path, offset, info.size);
        Debuger.LogError($"{logPrefix}ReadAssetBytes Failed, Invalid argument, offset={offset}, size={info.size}");
        return null;
    }

    /// <summary>Where the bundle begins in the file; -1 if the pack doesn't hold it.</summary>
    public long GetBundleOffset(string tag, string assetPackName, string assetBundlePath, out string? filePath)
    {
        var place = Find(tag, assetPackName, assetBundlePath);
        filePath = place?.File;
        return place?.Offset ?? -1;
    }

    public Stream? GetAssetStream(string tag, string assetPackName, string assetBundlePath)
    {
        if (Find(tag, assetPackName, assetBundlePath) is not { } place) return null;
        try
        {
            var stream = place.Open(assetBundlePath);
            TotalStreamCount++;
            return stream;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError("GoogleAssetMgr GetAssetStream失败:" + e.Message);
            return null;
        }
    }

    /// <summary>A file that ends early leaves the rest of the array zero.</summary>
    public byte[]? ReadAssetBytes(string tag, string assetPackName, string assetBundlePath)
    {
        if (Find(tag, assetPackName, assetBundlePath, logPrefix: "") is not { } place) return null;
        try
        {
            using var stream = place.Open(assetBundlePath);
            var bytes = new byte[place.Size];
            stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
            return bytes;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or OverflowException or OutOfMemoryException)
        {
            Debuger.LogError("ReadAssetBytes Exception : " + e);
            return null;
        }
    }

    public static uint GetSuitBufferSize(long fileSize)
    {
        var size = fileSize switch
        {
            <= 524_288 => 8_192u,
            <= 2_097_152 => 16_384u,
            _ => 32_768u,
        };
        Debuger.Log($"{Prefix}GetSuitBufferSize fileSize:{fileSize} bufferSize:{size}");
        return size;
    }

    // ---- streams that are closed when their bundle is unloaded

    public static void RecordAbWithStream(BundleRequest? request, Stream? stream)
    {
        MoveRequestFinishedAB();
        allABRequestList.Add(new(request, stream));
    }

    public static void RecordAbWithStream(AssetBundle? ab, Stream? stream)
    {
        if (ab == null || stream == null)
            Debuger.LogError(
                $"{Prefix}RecordAbWithStream Error: ab == null or stream == null  资源名为:{(stream as PartialStream)?.assetBundlePath}");
        else if (!ab2StreamDic.TryAdd(ab, stream))
            Debuger.LogError($"{Prefix}RecordAbWithStream Error: Same ab record   isSameStream:{ab2StreamDic[ab] == stream}");
    }

    /// <summary>Records the streams of the requests that are done under their bundles.</summary>
    public static void MoveRequestFinishedAB()
    {
        for (var i = 0; i < allABRequestList.Count; i++)
        {
            var (request, stream) = allABRequestList[i];
            if (request == null) Debuger.LogError(Prefix + "MoveRequestFinishedAB Error: AssetBundleCreateRequest is null");
            if (request is not { IsDone: true }) continue;
            RecordAbWithStream(request.Bundle, stream);
            allABRequestList[i--] = allABRequestList[^1];
            allABRequestList.RemoveAt(allABRequestList.Count - 1);
        }
    }

    static void OnAssetBundleUnload(object? payload)
    {
        if (payload is not AssetBundle bundle) return;
        MoveRequestFinishedAB();
        if (ab2StreamDic.Remove(bundle, out var stream)) stream.Dispose();
    }

    public static int GetTotalStreamCount() => ab2StreamDic.Count;

    public static int GetTotalRequestCount() => allABRequestList.Count;

    /// <summary>Call after the fight game's event bus has been emptied. Development builds list the bundles that are still open.</summary>
    public static void OnReload()
    {
        isInitListener = false;
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.AssetBundle_Unload, OnAssetBundleUnload);
        if (Const.IS_RELEASE) return;
        foreach (var (index, (bundle, stream)) in ab2StreamDic.Index())
            Debuger.LogRoutineError($"[GoogleAssetMgr]AB包未释放:{index + 1}  {(stream as PartialStream)?.assetBundlePath ?? bundle.Name}");
        foreach (var (index, bundle) in AssetBundle.AllOpen.Index()) Debuger.LogRoutineError($"{Prefix}已加载AB包:{index + 1}  {bundle.Name}");
    }

    /// <summary>
    /// Where a bundle lies in a pack's file. The size is needed too, because a bundle is a ZIP, whose directory lies at its end.
    /// </summary>
    sealed record Place(string File, long Offset, long Size)
    {
        public PartialStream Open(string bundlePath) =>
            new(File, FileMode.Open, FileAccess.Read, FileShare.Read, 4096, Offset, Size, bundlePath);
    }

    /// <summary>One stepwise load.</summary>
    sealed record AssetPkg(string tag, string assetPackName, string assetBundlePath)
    {
        public AssetBundle? assetBundle;
        public Callback<float>? onProgress;
        public Callback<AssetBundle?>? onFinish;
    }

    readonly record struct ABRequest2StreamData(BundleRequest? request, Stream? stream);
}
