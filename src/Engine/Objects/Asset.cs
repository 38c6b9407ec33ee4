using Engine.Content;

namespace Engine.Objects;

/// <summary>
/// Data that objects use and don't own: a texture, a material, a clip.
/// What came from a file can be unloaded at any time: whoever still uses the asset gets the data back.
/// </summary>
public abstract class Asset : EngineObject
{
    public override string Name { get; set; } = "";

    /// <summary>Where the data can be read again; null for what code made.</summary>
    internal AssetFile? File { get; set; }

    internal void Unload()
    {
        if (File != null) Free();
    }

    private protected override void Release() => Free();

    /// <summary>
    /// Gives back memory and what the garbage collector doesn't know of.
    /// With a file, the next use must work all the same: it reads the data again.
    /// </summary>
    protected virtual void Free() { }
}
