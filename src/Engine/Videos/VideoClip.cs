using Engine.Content;
using Engine.Objects;

namespace Engine.Videos;

/// <summary>
/// A film as an asset: the bytes of an MP4 file. It keeps them in memory, because the bundle that it came from may close.
/// </summary>
public sealed class VideoClip : Asset
{
    internal VideoClip(byte[] file) => Bytes = file;

    internal byte[] Bytes { get; }

    internal static VideoClip Read(AssetFile file) => new(file.ReadBytes());
}
