using System.Buffers.Binary;
using Protocol.Files;

namespace Packer.Pictures;

/// <summary>Writes a drawing of 256 × 256 as an ICO file beside it, which Windows shows for the program.</summary>
static class IconFile
{
    const int HeaderSize = 22;

    public static void WriteBeside(string svg)
    {
        var png = SvgPicture.Make(svg);
        var icon = new byte[HeaderSize + png.Length];
        var header = icon.AsSpan();
        BinaryPrimitives.WriteUInt16LittleEndian(header[2..], 1);           // an icon
        BinaryPrimitives.WriteUInt16LittleEndian(header[4..], 1);           // with one picture, whose size of 256 is written as 0
        BinaryPrimitives.WriteUInt16LittleEndian(header[10..], 1);          // colour planes
        BinaryPrimitives.WriteUInt16LittleEndian(header[12..], 32);         // bits for each pixel
        BinaryPrimitives.WriteInt32LittleEndian(header[14..], png.Length);
        BinaryPrimitives.WriteInt32LittleEndian(header[18..], HeaderSize);
        png.CopyTo(header[HeaderSize..]);
        WholeFile.Write(Path.ChangeExtension(svg, ".ico"), icon, flush: false);
    }
}
