using Engine.Drawing;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// The assets of a source, by path with or without ending and without regard to case; those of a bundle also by their bare
/// file name. Several files may share a path: the asked type decides. What is loaded stays until it is unloaded.
/// Any thread may find files; only the main thread loads them.
/// </summary>
sealed class AssetFolder
{
    readonly Dictionary<string, List<AssetFile>> _byPath = new(StringComparer.OrdinalIgnoreCase);
    readonly List<AssetFile> _files = [];
    readonly Dictionary<string, Sprite> _atlasSprites = [];

    public AssetFolder(string path) : this(new FolderSource(path)) { }

    public AssetFolder(IAssetSource source, bool isBundle = false)
    {
        Source = source;
        IsBundle = isBundle;
        foreach (var kind in AssetKind.All)
        {
            var first = _files.Count;
            foreach (var ending in kind.Endings)
            {
                foreach (var name in source.Names)
                {
                    if (!name.EndsWith(ending, StringComparison.OrdinalIgnoreCase)) continue;
                    var file = new AssetFile(this, name, ending, kind);
                    _files.Add(file);
                    Index(file.Path, file);
                    Index(name, file);
                }
            }
            for (var i = first; isBundle && i < _files.Count; i++)
                if (_files[i].Name.Contains('/')) Index(_files[i].ShortName, _files[i]);
        }
    }

    public IAssetSource Source { get; }

    /// <summary>The folder that is searched for whatever this one lacks.</summary>
    public AssetFolder? Below { get; init; }

    /// <summary>A damaged asset of a bundle gives no object; a built-in one gives a stand-in.</summary>
    public bool IsBundle { get; }

    /// <summary>Set when the bundle is unloaded: requests that are under way then end without an asset.</summary>
    public bool IsClosed { get; set; }

    /// <summary>In the order of the kinds, then of the names.</summary>
    public IReadOnlyList<AssetFile> Files => _files;

    void Index(string path, AssetFile file)
    {
        if (_byPath.TryGetValue(path, out var files)) files.Add(file);
        else _byPath[path] = [file];
    }

    /// <summary>The first file at this path that can be the type and isn't the one to skip, or null.</summary>
    public AssetFile? Find(string? path, Type type, AssetFile? skipped = null)
    {
        if (path == null) return null;              // scripts may pass nil
        if (_byPath.TryGetValue(path, out var files))
        {
            foreach (var file in files)
                if (file != skipped && file.Kind.MayBe(type)) return file;
        }
        return Below?.Find(path, type, skipped);
    }

    /// <summary>Null where there is no such asset.</summary>
    public EngineObject? Load(string? path, Type type) => Find(path, type)?.Load();

    /// <summary>Those right in the folder and those below it, in the order of their names; "" for all.</summary>
    public List<T> LoadAll<T>(string folder) where T : EngineObject
    {
        var start = folder == "" ? "" : folder.TrimEnd('/') + "/";
        return [.. _files.Where(f => f.Kind.Type.IsAssignableTo(typeof(T)) && f.Name.StartsWith(start, StringComparison.OrdinalIgnoreCase))
            .OrderBy(f => f.Name, StringComparer.Ordinal).Select(f => f.Load()).OfType<T>(), .. Below?.LoadAll<T>(folder) ?? []];
    }

    /// <summary>The sprite that all files of this folder share for one picture of an atlas.</summary>
    public Sprite AtlasSprite(string tag, string name)
    {
        var key = $"{tag}/{name}";
        if (_atlasSprites.GetValueOrDefault(key) is { IsDestroyed: false } known) return known;
        var sprite = new Sprite(name, tag, TemplateReader.Place ?? AssetFile.Current?.FullPath);
        _atlasSprites[key] = sprite;
        return sprite;
    }

    public void Unload(EngineObject asset)
    {
        if (asset is Asset data) data.Unload();
        else if (_files.Find(f => ReferenceEquals(f.Loaded, asset)) is { } file) file.Loaded = null;
        else Below?.Unload(asset);
    }

    /// <summary>Leaves all assets to those who refer to them, so that the garbage collector frees the others.</summary>
    public void Release()
    {
        foreach (var file in _files) file.Release();
        Below?.Release();
    }

    public void DestroyAll()
    {
        foreach (var file in _files) file.Loaded?.DestroyNow();
        foreach (var sprite in _atlasSprites.Values) sprite.DestroyNow();
        Below?.DestroyAll();
    }
}
