using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// An open ZIP file of assets. An asset is found by its whole path with ending, or by its file name without ending, in any
/// letter case. A typed load takes the first file that can be that type; an untyped one takes a template before others.
/// A missing asset gives null; a damaged one gives null and an error in the log. An unloaded bundle equals null.
/// Main thread only.
/// </summary>
public sealed class AssetBundle : EngineObject
{
    public const string Ending = ".assetbundle";

    static readonly List<AssetBundle> s_open = [];          // locked, because workers look for other bundles' assets

    readonly ZipSource _source;
    bool _keepsObjects;

    AssetBundle(Stream stream, string name)
    {
        _source = new ZipSource(stream, name + Ending);
        Folder = new AssetFolder(_source, isBundle: true);
        Name = name;
        lock (s_open) s_open.Add(this);
    }

    /// <summary>The file name without ".assetbundle". Assets of other bundles refer to this one by it.</summary>
    public override string Name { get; set; }

    /// <summary>A copy of the list of open bundles, oldest first.</summary>
    public static AssetBundle[] AllOpen
    {
        get
        {
            lock (s_open) return [.. s_open];
        }
    }

    /// <summary>Grows whenever an entry of a bundle turns out to be damaged.</summary>
    public static int DamagedReads => ZipSource.DamagedReads;

    /// <summary>The paths of its files, with endings.</summary>
    public IReadOnlyList<string> AssetNames => _source.Names;

    internal AssetFolder Folder { get; }

    /// <summary>
    /// Reads the ZIP's directory and nothing else; throws if the file is missing or damaged.
    /// The file stays open, but may be deleted, so that a new download can take its place.
    /// </summary>
    public static AssetBundle Open(string path)
    {
        var name = Path.GetFileName(path);
        if (name.EndsWith(Ending, StringComparison.OrdinalIgnoreCase)) name = name[..^Ending.Length];
        return Open(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete), name);
    }

    /// <summary>The stream must be able to seek, and end where the bundle ends. The bundle closes it.</summary>
    public static AssetBundle Open(Stream stream, string name) => new(stream, name);

    /// <summary>The oldest open bundle of this name. Any thread may call.</summary>
    internal static AssetBundle? FindOpen(ReadOnlySpan<char> name)
    {
        lock (s_open)
        {
            foreach (var bundle in s_open)
                if (name.Equals(bundle.Name, StringComparison.OrdinalIgnoreCase)) return bundle;
        }
        return null;
    }

    public bool Contains(string name, Type? type = null) => Find(name, type) != null;

    /// <summary>Every caller gets the same asset. Of a scene object it is the template: make copies of it.</summary>
    public T? Load<T>(string name) where T : EngineObject => (T?)Load(name, typeof(T));

    public EngineObject? Load(string name, Type? type = null) => Find(name, type)?.Load();

    /// <summary>Decodes on a worker; done in one of the next frames.</summary>
    public AssetRequest LoadLater(string name, Type? type = null) => new(Find(name, type));

    /// <summary>All assets of a type, in the bundle's order.</summary>
    public List<T> LoadAll<T>() where T : EngineObject => IsDestroyed ? throw Destroyed() : Folder.LoadAll<T>("");

    AssetFile? Find(string name, Type? type) => IsDestroyed ? throw Destroyed() : Folder.Find(name, type ?? typeof(EngineObject));

    /// <summary>Closes the file. The assets that were loaded from it are destroyed, or else live on by themselves.</summary>
    public void Unload(bool withObjects)
    {
        _keepsObjects = !withObjects;
        DestroyNow();
    }

    private protected override void Release()
    {
        lock (s_open) s_open.Remove(this);
        Folder.IsClosed = true;
        if (_keepsObjects)
        {
            // Assets drop their data and read it again.
            _source.CloseKeeping([.. from file in Folder.Files where file.Loaded is Asset { IsDestroyed: false } select file.Name]);
            return;
        }
        using (_source) Folder.DestroyAll();
    }

    internal static void UnloadAll()
    {
        foreach (var bundle in AllOpen) bundle.Unload(withObjects: true);
    }
}
