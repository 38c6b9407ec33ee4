namespace Engine.Objects;

/// Data that objects use and don't own: a texture, a material, a clip.
public abstract class Asset : EngineObject
{
    public override string Name { get; set; } = "";

    private protected override void Release() => Free();

    /// Gives back what the garbage collector doesn't know of.
    protected virtual void Free() { }
}
