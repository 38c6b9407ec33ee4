using Engine.Frames;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// The assets that are shipped with the program, in content/resources. Paths have no ending and no regard to case.
/// A missing asset gives null and no log line. Main thread only.
/// </summary>
public static class Resources
{
    /// <summary>Real seconds that waiting requests may take of a frame; at least one is always served.</summary>
    const double FrameShare = 0.004;

    static readonly Queue<AssetRequest> s_requests = new();
    static readonly List<AssetFolder> s_folders = [];          // in the order in which they are searched

    static List<AssetFolder> AllFolders
    {
        get
        {
            if (s_folders.Count == 0) s_folders.Add(new AssetFolder(Path.Combine(Folders.Content, "resources")));
            return s_folders;
        }
    }

    /// <summary>Adds a folder whose assets are found before those known so far, until the program stops.</summary>
    public static void AddFolder(string path) => AllFolders.Insert(0, new AssetFolder(path));

    /// <summary>Every caller gets the same asset. Of a scene object it is the template: make copies of it.</summary>
    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    public static EngineObject? Load(string path, Type type)
    {
        foreach (var folder in AllFolders)
            if (folder.Load(path, type) is { } asset) return asset;
        return null;
    }

    /// <summary>Done in one of the next frames.</summary>
    public static AssetRequest LoadLater<T>(string path) where T : EngineObject => LoadLater(path, typeof(T));

    public static AssetRequest LoadLater(string path, Type type)
    {
        var request = new AssetRequest(path, type);
        s_requests.Enqueue(request);
        return request;
    }

    /// <summary>All of a type in a folder and below it.</summary>
    public static List<T> LoadAll<T>(string folder) where T : EngineObject => [.. AllFolders.SelectMany(f => f.LoadAll<T>(folder))];

    /// <summary>Frees its data now. Whoever still refers to it gets the data back at the next use.</summary>
    public static void Unload(EngineObject asset)
    {
        foreach (var folder in s_folders) folder.Unload(asset);
    }

    /// <summary>Frees all that nobody refers to. Takes a moment: call it where the player waits anyway.</summary>
    public static void UnloadUnused() => s_folders.ForEach(static f => f.UnloadUnused());

    internal static void ServeRequests()
    {
        var start = Clock.RealTime;
        while (s_requests.TryDequeue(out var request))
        {
            try
            {
                request.Finish(Load(request.Path, request.Type));
            }
            finally
            {
                if (!request.IsDone) request.Finish(null);
            }
            if (Clock.RealTime - start > FrameShare) return;
        }
    }

    internal static void Clear()
    {
        s_requests.Clear();
        foreach (var folder in s_folders) folder.DestroyAll();
        s_folders.Clear();
    }
}
