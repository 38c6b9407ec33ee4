namespace Engine.UI.Meshes;

/// How an image fills its rectangle with its sprite.
public enum ImageKind : byte
{
    /// Stretched.
    Simple,
    /// The sprite's border keeps its size, the middle is stretched.
    Sliced,
    /// The border keeps its size, the middle repeats.
    Tiled,
    /// Stretched, and only a part of it shown.
    Filled,
}
