using Engine.Objects;

namespace Engine.Content;

/// Data that objects refer to and that copies of them share. What came from a file can be unloaded at any time:
/// whoever still uses the asset gets the data back from the file.
public abstract class Asset : EngineObject
{
    AssetFile? _file;
    bool _isLoaded;

    public override string Name { get; set; } = "";

    internal static T Open<T>(AssetFile file) where T : Asset, new()
    {
        var asset = new T { Name = file.ShortName, _file = file };
        asset.Load();
        return asset;
    }

    /// Whatever hands out data calls this first.
    protected void Load()
    {
        if (_isLoaded || _file == null) return;
        if (IsDestroyed) throw Destroyed();
        _isLoaded = true;
        try
        {
            Read(_file);
        }
        catch (Exception e)
        {
            Log.Error("content", $"'{_file.FullPath}' can't be read as {GetType().Name}", e);
        }
    }

    internal void Unload()
    {
        if (!_isLoaded) return;
        _isLoaded = false;
        Free();
    }

    /// After a failure the asset stays, with whatever stands in for the missing data.
    private protected abstract void Read(AssetFile file);

    /// Lets go of the data, not of what was set by code.
    private protected abstract void Free();

    private protected override void Release() => Free();
}
