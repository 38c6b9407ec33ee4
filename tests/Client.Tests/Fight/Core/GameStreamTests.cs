/*
 * Writes one value of each wide type to a stream and reads them back in the same order. Reading
 * and writing share one position, hence the Seek between them.
 */
using System.Numerics;
using Engine;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class GameStreamTests
{
    [Fact]
    public void Wide_numbers_and_vectors_are_little_endian_and_read_back()
    {
        // The size fits exactly: 4 + 2 + 8 + 8 for the numbers, 8 for the two-part vector and 16
        // each for the vector, quaternion and color make 78.
        var stream = new JGameStream(78);
        stream.WriteUInt(0xF1020304);
        stream.WriteUShort(0xFFFE);
        stream.WriteULong(ulong.MaxValue - 1);
        stream.WriteDouble(-0.1);
        stream.WriteVector2(new Vector2(1, 2));
        stream.WriteVector4(new Vector4(3, 4, 5, 6));
        stream.WriteQuaternion(new Quaternion(7, 8, 9, 10));
        stream.WriteColor(new Color(0.1f, 0.2f, 0.3f, 0.4f));
        // The lowest byte comes first: 0xF1020304 is stored as 04 03 02 F1, and 0xFFFE as FE FF.
        Assert.Equal([4, 3, 2, 0xF1, 0xFE, 0xFF], stream.GetBuffer()![..6]);

        stream.Seek(0);
        Assert.Equal((0xF1020304, (ushort)0xFFFE, ulong.MaxValue - 1), (stream.ReadUInt(), stream.ReadUShort(), stream.ReadULong()));
        stream.ReadDouble(out var number);
        stream.ReadVector2(out var two);
        stream.ReadVector4(out var four);
        stream.ReadQuaternion(out var turn);
        stream.ReadColor(out var color);
        Assert.Equal((-0.1, new Vector2(1, 2), new Vector4(3, 4, 5, 6), new Quaternion(7, 8, 9, 10), new Color(0.1f, 0.2f, 0.3f, 0.4f)),
            (number, two, four, turn, color));
        // No rest means that the reads took exactly as many bytes as the writes.
        Assert.Equal(0, stream.GetRest());
    }
}
