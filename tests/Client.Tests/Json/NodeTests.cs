using TinyJSON;
using Xunit;

namespace Client.Tests.Json;

public class NodeTests
{
    /// <summary>Each row lists what a node gives when read as int, uint, long, ulong and double.</summary>
    [Fact]
    public void Numbers_convert_where_they_fit()
    {
        (Node Node, string Expected)[] rows =
        [
            (-1, "-1 - -1 - -1"),
            (5, "5 5 5 - 5"),
            (2147483647u, "2147483647 2147483647 2147483647 - 2147483647"),
            (2147483648u, "- 2147483648 2147483648 - 2147483648"),
            (2.9, "2 - 2 - 2.9"),
            (-2.9, "-2 - -2 - -2.9"),
            (7L, "- - 7 - 7"),
            (Node.NewULong(ulong.MaxValue), "- - 9223372036854775807 18446744073709551615 1.8446744073709552E+19"),
            ("5", "- - - - -"),
            (Node.empty, "- - - - -"),
        ];
        foreach (var (node, expected) in rows)
            Assert.Equal(expected, string.Join(' ', Try(() => node.AsInt()), Try(() => node.AsUInt()), Try(() => node.AsLong()), Try(() => node.AsULong()), Try(() => node.AsNumber())));

        static string Try<T>(Func<T> read)
        {
            try
            {
                return $"{read()}";
            }
            catch (InvalidCastException)
            {
                return "-";
            }
        }
    }

    [Fact]
    public void Compares_by_content_and_kind()
    {
        Node table = new Dictionary<string, Node> { ["a"] = 1, ["b"] = new List<Node> { "x" } };
        (Node A, Node B, bool Same)[] rows =
        [
            (1.0, 1.000001, true), (1.2, 1.7, false), (double.NaN, double.NaN, false),
            (1, 1u, false), (5u, 4294967295u, false), (true, true, true), (Node.NewNull(), Node.NewNull(), true), (Node.empty, Node.empty, false),
            (table, new Dictionary<string, Node> { ["b"] = new List<Node> { "x" }, ["a"] = 1 }, true),
            (table, new Dictionary<string, Node> { ["b"] = new List<Node> { "X" }, ["a"] = 1 }, false),
            (table, new Dictionary<string, Node> { ["b"] = new List<Node> { "x" }, ["c"] = 1 }, false),
        ];
        foreach (var (a, b, same) in rows) Assert.Equal((same, same), (a.ValueEquals(b), b.ValueEquals(a)));
        Assert.False(table.ValueEquals(null));
    }

    [Fact]
    public void Arrays_fill_gaps_and_missing_values_are_empty()
    {
        var array = Node.NewArray();
        array[3] = "x";
        array.Remove(0);
        array.Remove(9);
        Assert.Equal("[null,null,\"x\"]", new Printer().String(array));
        Assert.Throws<ArgumentOutOfRangeException>(() => array[-1] = 1);
        Assert.False(array[7].IsAny() || array["a"].IsAny() || Node.NewTable()["a"].IsAny());
        Assert.True(array[2] ? true : false);
        Assert.False(array[1] ? true : false);
        Assert.Throws<NotSupportedException>(() => array[2].Count);
    }

    /// <summary>Servers and settings rely on the order of members, which .NET's dictionary keeps without promising it.</summary>
    [Fact]
    public void A_new_key_takes_the_slot_that_was_freed_last()
    {
        var table = Node.NewTable();
        foreach (string key in "abcdef".Select(c => c.ToString())) table[key] = 1;
        table.Remove("b");
        table.Remove("e");
        table["c"] = 2;
        foreach (string key in "xyz".Select(c => c.ToString())) table[key] = 1;
        Assert.Equal("aycdxfz", string.Concat(table.AsTable().Keys));
    }
}
