using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// The assets in a folder and all below it, by path without ending and without regard to case.
/// Several files may share a path: the asked type decides. What is loaded stays until it is unloaded. Main thread only.
/// </summary>
sealed class AssetFolder
{
    readonly Dictionary<AssetKind, Dictionary<string, AssetFile>> _byPath = [];
    readonly List<(AssetKind Kind, AssetFile File)> _files = [];

    public AssetFolder(string path)
    {
        Path = path;
        string[] names = Directory.Exists(path)
            ? [.. Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories).Select(f => System.IO.Path.GetRelativePath(path, f).Replace('\\', '/')).Order(StringComparer.Ordinal)]
            : [];
        foreach (var kind in AssetKind.All)
        {
            var byPath = _byPath[kind] = new(StringComparer.OrdinalIgnoreCase);
            foreach (var ending in kind.Endings)
            {
                foreach (var name in names)
                {
                    if (!name.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) continue;
                    var file = new AssetFile(this, name, ending, kind);
                    _files.Add((kind, file));
                    byPath.TryAdd(name[..^ending.Length], file);
                    byPath.TryAdd(name, file);              // some paths come with their ending
                }
            }
        }
    }

    public string Path { get; }

    /// <summary>Null where there is no such asset.</summary>
    public EngineObject? Load(string? path, Type type)
    {
        if (path == null) return null;              // scripts ask with what they have
        foreach (var kind in AssetKind.For(type))
            if (_byPath[kind].TryGetValue(path, out var file)) return file.Load();
        return null;
    }

    /// <summary>Those right in the folder and those below it; "" for all.</summary>
    public List<T> LoadAll<T>(string folder) where T : EngineObject
    {
        var kinds = AssetKind.For(typeof(T));
        var start = folder == "" ? "" : folder.TrimEnd('/') + "/";
        var found = new List<T>();
        foreach (var (kind, file) in _files)
            if (kinds.Contains(kind) && file.Name.StartsWith(start, StringComparison.OrdinalIgnoreCase) && file.Load() is T asset) found.Add(asset);
        return found;
    }

    public void Unload(EngineObject asset)
    {
        if (asset is Asset data) data.Unload();
        else if (_files.Find(f => ReferenceEquals(f.File.Loaded, asset)).File is { } file) file.Loaded = null;
    }

    /// <summary>Only the garbage collector knows what nobody refers to: it takes a moment, so call it where the player waits anyway.</summary>
    public void UnloadUnused()
    {
        var loaded = Release();
        GC.Collect();
        foreach (var (file, asset) in loaded) file.Loaded = (EngineObject?)asset.Target;
    }

    List<(AssetFile, WeakReference)> Release()
    {
        var released = new List<(AssetFile, WeakReference)>();
        foreach (var (_, file) in _files)
        {
            if (file.Loaded is null) continue;
            released.Add((file, new WeakReference(file.Loaded)));
            file.Loaded = null;
        }
        return released;
    }

    public void DestroyAll()
    {
        foreach (var (_, file) in _files) file.Loaded?.DestroyNow();
    }
}
