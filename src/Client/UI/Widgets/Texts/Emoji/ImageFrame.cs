using System.Numerics;

namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>One picture of an atlas whose pictures stand inside texts.</summary>
sealed class ImageFrame
{
    /// <summary>Its code points in hexadecimal, with "-" between them: "1f468-200d-1f469".</summary>
    public string name = "";

    /// <summary>Top left, top right, bottom right, bottom left.</summary>
    public Vector2[] uv = [];

    /// <summary>How far its left, right, top and bottom edges lie from those of its square in the text, in sizes of that square.</summary>
    public float[] offset = [];
}
