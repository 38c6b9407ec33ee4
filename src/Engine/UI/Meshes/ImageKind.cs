namespace Engine.UI.Meshes;

/// <summary>How an image fills its rectangle with its sprite.</summary>
public enum ImageKind : byte
{
    /// <summary>Stretched.</summary>
    Simple,
    /// <summary>The sprite's border keeps its size, the middle is stretched.</summary>
    Sliced,
    /// <summary>The border keeps its size, the middle repeats.</summary>
    Tiled,
    /// <summary>Stretched, and only a part of it shown.</summary>
    Filled,
}
