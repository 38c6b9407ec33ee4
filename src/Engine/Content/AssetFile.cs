using Engine.Objects;

namespace Engine.Content;

/// A file read as one kind of asset. Name is its place in the folder, with "/" and ending: "ui/frame.png".
sealed class AssetFile(string folder, string name, string ending, AssetKind kind)
{
    bool _isLoading;

    public string Name { get; } = name;

    /// "frame".
    public string ShortName { get; } = name[(name.LastIndexOf('/') + 1)..^ending.Length];

    /// For messages and for readers that need a file on the disk.
    public string FullPath { get; } = Path.Combine(folder, name);

    public EngineObject? Loaded { get; set; }

    public byte[] ReadBytes() => File.ReadAllBytes(FullPath);

    public EngineObject? Load()
    {
        if (Loaded.IsAlive()) return Loaded;
        if (_isLoading) throw new FormatException($"'{Name}' contains itself");
        _isLoading = true;
        try
        {
            return Loaded = kind.Read(this);
        }
        finally
        {
            _isLoading = false;
        }
    }
}
