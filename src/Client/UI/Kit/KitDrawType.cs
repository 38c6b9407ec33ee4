namespace Client.UI.Kit;

/// <summary>How a texture widget fills its rectangle.</summary>
enum KitDrawType
{
    /// <summary>The texture is stretched over the rectangle.</summary>
    Simple = 0,

    /// <summary>The border keeps its size, and the middle stretches.</summary>
    Sliced = 1,

    /// <summary>The whole texture stands inside the border, which stays empty.</summary>
    Focus = 6,
}
