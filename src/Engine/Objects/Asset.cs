using Engine.Content;

namespace Engine.Objects;

/// <summary>
/// Shared data that objects use but don't own, such as a texture, material or clip. An asset from a file can be unloaded at any time, and
/// reloads itself on its next use.
/// </summary>
public abstract class Asset : EngineObject
{
    public override string Name { get; set; } = "";

    /// <summary>The file to reload the data from. Null for assets created in code.</summary>
    internal AssetFile? File { get; set; }

    internal void Unload()
    {
        if (File != null) Free();
    }

    private protected override void Release() => Free();

    /// <summary>Frees memory and unmanaged resources. An asset with a File must stay usable, by reloading its data on demand.</summary>
    protected virtual void Free() { }
}
