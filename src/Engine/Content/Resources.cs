using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// The assets that are shipped with the program, in content/resources. Paths have no ending and no regard to case.
/// A missing asset gives null and no log line. Main thread only.
/// </summary>
public static class Resources
{
    static AssetFolder? s_folder;

    internal static AssetFolder Folder => s_folder ??= new AssetFolder(Path.Combine(Folders.Content, "resources"));

    /// <summary>Adds a folder whose assets are found before those known so far, until the program stops.</summary>
    public static void AddFolder(string path) => s_folder = new AssetFolder(path) { Below = Folder };

    public static bool Contains(string path, Type type) => Folder.Find(path, type) != null;

    /// <summary>Every caller gets the same asset. Of a scene object it is the template: make copies of it.</summary>
    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    public static EngineObject? Load(string path, Type type) => Folder.Load(path, type);

    /// <summary>Decodes on a worker; done in one of the next frames.</summary>
    public static AssetRequest LoadLater<T>(string path) where T : EngineObject => LoadLater(path, typeof(T));

    public static AssetRequest LoadLater(string path, Type type) => new(Folder.Find(path, type));

    /// <summary>All of a type in a folder and below it.</summary>
    public static List<T> LoadAll<T>(string folder) where T : EngineObject => Folder.LoadAll<T>(folder);

    /// <summary>Frees its data now. Whoever still refers to it gets the data back at the next use.</summary>
    public static void Unload(EngineObject asset) => Folder.Unload(asset);

    /// <summary>Frees all that nobody refers to. Takes a moment: call it where the player waits anyway.</summary>
    public static void UnloadUnused()
    {
        s_folder?.Release();
        GC.Collect();
    }

    /// <summary>The same without a pause: the garbage collector does its work beside the next frames.</summary>
    public static void UnloadUnusedLater()
    {
        s_folder?.Release();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    internal static void Clear()
    {
        s_folder?.DestroyAll();
        s_folder = null;
    }
}
