using Engine.Objects;

namespace Engine.Content;

/// <summary>A file read as one kind of asset. Name is its place in the folder, with "/" and ending: "ui/frame.png".</summary>
sealed class AssetFile(AssetFolder folder, string name, string ending, AssetKind kind)
{
    bool _isLoading;

    public string Name { get; } = name;

    /// <summary>For messages and for readers that need a file on the disk.</summary>
    public string FullPath { get; } = Path.Combine(folder.Path, name);

    public EngineObject? Loaded { get; set; }

    public byte[] ReadBytes() => File.ReadAllBytes(FullPath);

    /// <summary>The asset of another type at the same path, perhaps in the same file.</summary>
    public T As<T>() where T : EngineObject => (T?)folder.Load(Name[..^ending.Length], typeof(T)) ?? throw new FormatException($"There is no {typeof(T).Name} beside it");

    /// <summary>Null if the file can't be read; the log says why.</summary>
    public EngineObject? Load()
    {
        if (Loaded.IsAlive()) return Loaded;
        if (_isLoading) throw new FormatException($"'{Name}' contains itself");
        _isLoading = true;
        try
        {
            Loaded = kind.Read(this);
            if (Loaded is not Asset asset) return Loaded;
            asset.File = this;
            if (asset.Name == "") asset.Name = Name[(Name.LastIndexOf('/') + 1)..^ending.Length];
        }
        catch (Exception e)
        {
            Log.Error("content", $"'{FullPath}' can't be read as {kind.Name}", e);
            Loaded = kind.StandIn?.Invoke();
        }
        finally
        {
            _isLoading = false;
        }
        return Loaded;
    }
}
