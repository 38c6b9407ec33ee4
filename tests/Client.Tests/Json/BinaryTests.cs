using TinyJSON;
using Xunit;

namespace Client.Tests.Json;

public class BinaryTests
{
    const string Sample =
        "0F05000000 0D010000006E 02D4FE 0D0100000075 0500286BEE 0D020000006964 "
            + "060100000000002000 0D0100000072 09000000000000E03F 0D03000000E888B9 0B";

    static Parser s_parser;

    [Theory]
    [InlineData(Sample, """TABLE {"n":-300,"u":4000000000,"id":9007199254740993,"r":0.5,"船":false}""")]
    [InlineData("0F02000000 0D0100000061 0101 0D0100000062 0E02000000 0A0C", """TABLE {"a":1,"b":[true,null]}""")]
    [InlineData("0C", "NULL null")]
    [InlineData("02FFFF", "INT -1")]
    [InlineData("03FFFF", "UINT 65535")]
    [InlineData("07FFFFFFFFFFFFFFFF", "ULONG 18446744073709551615")]
    [InlineData("0E00000000", "ARRAY []")]
    [InlineData("0E00000080", "ARRAY []")]
    [InlineData("", null)]
    [InlineData("08000000003F", null)]
    [InlineData("10", null)]
    [InlineData("0D050000006162", null)]
    [InlineData("0DFFFFFFFF6162", null)]
    [InlineData("0EFFFFFF7F0C", null)]
    [InlineData("0F01000000 00 01000000 61 0C", null)]
    public void Reads(string hex, string? expected)
    {
        var data = Bytes(hex);
        if (expected == null)
        {
            Assert.ThrowsAny<ArgumentException>(() => s_parser.LoadBinary(data));
            return;
        }
        var node = s_parser.LoadBinary(data);
        Assert.Equal(expected, $"{node.GetKind()} {new Printer().String(node)}");
    }

    [Fact]
    public void Writes_what_reads_back_as_the_same_tree()
    {
        Assert.Equal(Bytes(Sample), BinaryPrinter.Bytes(s_parser.LoadBinary(Bytes(Sample))));
        Node node = new List<Node>
        {
            Node.NewNull(), true, false, "", "Grüße 船", 0.1, long.MinValue, Node.NewULong(ulong.MaxValue),
            new Dictionary<string, Node> { ["é"] = Node.NewArray() },
            -128, -129, 127, 128, -32768, -32769, int.MinValue, int.MaxValue, 255u, 256u, 65535u, 65536u, uint.MaxValue,
        };
        Assert.True(node.ValueEquals(s_parser.LoadBinary(BinaryPrinter.Bytes(node))));
    }

    [Theory]
    [InlineData("""{"a":1,"b":2}""", """{"a":null}""", """{"b":2}""")]
    [InlineData("""{"a":1}""", """{"c":null}""", """{"a":1}""")]
    [InlineData("""{"b":{"y":2}}""", """{"b":{"x":1}}""", """{"b":{"y":2,"x":1}}""")]
    [InlineData("""{"b":{"y":2,"z":{"q":1}}}""", """{"b":{"y":null,"z":{"q":3}},"c":4}""", """{"b":{"z":{"q":3}},"c":4}""")]
    [InlineData("""{"b":[1,2]}""", """{"b":[3]}""", """{"b":[3]}""")]
    [InlineData("{}", """{"n":{"z":null}}""", """{"n":{"z":null}}""")]
    [InlineData("""{"a":1}""", "[1]", "[1]")]
    [InlineData("[1]", """{"a":1}""", null)]
    public void Merges(string tree, string update, string? expected)
    {
        var root = s_parser.Load(tree)!;
        var data = BinaryPrinter.Bytes(s_parser.Load(update)!);
        if (expected == null) Assert.Throws<ArgumentException>(() => s_parser.LoadBinary(data, root));
        else Assert.Equal(expected, new Printer().String(s_parser.LoadBinary(data, root)));
    }

    /// <summary>
    /// Binary JSON has no checksum, so damage may go unnoticed. But it must not cause a crash, a hang or a huge allocation.
    /// </summary>
    [Fact]
    public void Damaged_data_raises_nothing_but_argument_errors()
    {
        var good = Bytes(Sample);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var length = 0; length < good.Length; length++) Assert.ThrowsAny<ArgumentException>(() => s_parser.LoadBinary(good[..length]));
        for (var bit = 0; bit < good.Length * 8; bit++)
        {
            byte[] data = [.. good];
            data[bit / 8] ^= (byte)(1 << bit % 8);
            try
            {
                s_parser.LoadBinary(data);
            }
            catch (ArgumentException)
            {
            }
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
    }

    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
