using System.Text;

namespace Engine.Content;

/// A file's bytes, and its text if it is one in UTF-8.
public sealed class TextAsset : Asset
{
    byte[] _bytes = [];
    string? _text;

    public byte[] Bytes
    {
        get
        {
            Load();
            return _bytes;
        }
    }

    public string Text
    {
        get
        {
            Load();
            return _text ??= Encoding.UTF8.GetString(_bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? _bytes.AsSpan(3) : _bytes);
        }
    }

    private protected override void Read(AssetFile file) => _bytes = file.ReadBytes();

    private protected override void Free()
    {
        _bytes = [];
        _text = null;
    }
}
