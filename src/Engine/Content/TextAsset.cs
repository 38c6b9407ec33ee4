using System.Text;
using Engine.Objects;

namespace Engine.Content;

/// <summary>A file's bytes, and its text if it is one in UTF-8.</summary>
public sealed class TextAsset : Asset
{
    byte[]? _bytes;
    string? _text;

    internal TextAsset(byte[] bytes) => _bytes = bytes;

    public byte[] Bytes => _bytes ??= File?.ReadBytes() ?? [];

    public string Text => _text ??= Encoding.UTF8.GetString(Bytes.AsSpan(ByteOrderMark.End(Bytes)));

    protected override void Free()
    {
        _bytes = null;
        _text = null;
    }
}
