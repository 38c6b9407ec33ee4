using System.Runtime.InteropServices;
using Engine.Content;
using SkiaSharp;

namespace Engine.Drawing.Formats;

/// <summary>Reads and writes picture files. Files start with the top row, textures with the bottom one.</summary>
public static class PictureFile
{
    /// <summary>The size comes from the file's header, which may lie. The greatest picture takes 256 MiB.</summary>
    const int LongestSide = 16384, MostPixels = 8192 * 8192;

    internal static Texture Read(AssetFile file) =>
        Read(file.ReadBytes()) ?? throw new FormatException("It is no PNG, JPEG or WebP, or damaged, or too large");

    /// <summary>Reads PNG, JPEG or WebP; null if it is none of them, damaged or too large.</summary>
    public static Texture? Read(ReadOnlySpan<byte> data, bool mipmaps = false)
    {
        using var copy = SKData.CreateCopy(data);
        using var codec = SKCodec.Create(copy);
        if (codec == null) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        if (info.Width is <= 0 or > LongestSide || info.Height is <= 0 or > LongestSide || info.Width * info.Height > MostPixels)
            return null;
        var texture = new Texture(info.Width, info.Height, mipmaps: mipmaps);
        unsafe
        {
            fixed (byte* pixels = texture.Data)
                if (codec.GetPixels(info, (nint)pixels) != SKCodecResult.Success) return null;
        }
        Flip(texture.Data, info.RowBytes);
        return texture;
    }

    public static byte[] ToPng(Texture texture)
    {
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var rows = MemoryMarshal.AsBytes(texture.Pixels).ToArray();
        Flip(rows, info.RowBytes);
        using var image = SKImage.FromPixelCopy(info, rows);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    static void Flip(Span<byte> rows, int rowLength)
    {
        var spare = new byte[rowLength];
        for (int top = 0, bottom = rows.Length - rowLength; top < bottom; top += rowLength, bottom -= rowLength)
        {
            rows.Slice(top, rowLength).CopyTo(spare);
            rows.Slice(bottom, rowLength).CopyTo(rows[top..]);
            spare.CopyTo(rows[bottom..]);
        }
    }
}
