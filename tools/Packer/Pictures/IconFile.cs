using System.Buffers.Binary;
using Packer.Making;

namespace Packer.Pictures;

/// <summary>Makes an ICO file of a drawing of 256 × 256, which Windows shows for the program.</summary>
static class IconFile
{
    const int HeaderSize = 22;

    public static void Make(Job job)
    {
        var png = SvgPicture.Make(job.Source);
        var icon = new byte[HeaderSize + png.Length];
        var header = icon.AsSpan();
        BinaryPrimitives.WriteUInt16LittleEndian(header[2..], 1);           // an icon
        BinaryPrimitives.WriteUInt16LittleEndian(header[4..], 1);           // with one picture, whose size of 256 is written as 0
        BinaryPrimitives.WriteUInt16LittleEndian(header[10..], 1);          // colour planes
        BinaryPrimitives.WriteUInt16LittleEndian(header[12..], 32);         // bits for each pixel
        BinaryPrimitives.WriteInt32LittleEndian(header[14..], png.Length);
        BinaryPrimitives.WriteInt32LittleEndian(header[18..], HeaderSize);
        png.CopyTo(header[HeaderSize..]);
        job.Write(job.Stem + ".ico", icon);
    }
}
