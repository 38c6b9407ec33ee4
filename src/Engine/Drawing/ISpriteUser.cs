namespace Engine.Drawing;

/// <summary>A component that shows a sprite. While it is active, the engine keeps asking for an atlas that the sprite lacks.</summary>
public interface ISpriteUser
{
    Sprite? Sprite { get; }

    /// <summary>Called when the sprite's atlas has arrived or was unloaded.</summary>
    void OnSpriteChanged() { }
}
