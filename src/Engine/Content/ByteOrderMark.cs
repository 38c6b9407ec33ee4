using System.Text;

namespace Engine.Content;

/// <summary>Three bytes that some editors write before a text in UTF-8. They are no part of it, and no parser takes them.</summary>
public static class ByteOrderMark
{
    /// <summary>Where the text itself begins in a file's bytes.</summary>
    public static int End(ReadOnlySpan<byte> file) => file.StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0;
}
