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
            Assert.Equal(expected, string.Join(' ', Try(() => node.AsInt()), Try(() => node.AsUInt()), Try(() => node.AsLong()),
                Try(() => node.AsULong()), Try(() => node.AsNumber())));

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
            (1, 1u, false), (5u, 4294967295u, false), (true, true, true), (Node.NewNull(), Node.NewNull(), true),
            (Node.empty, Node.empty, false),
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
        foreach (var key in "abcdef".Select(c => c.ToString())) table[key] = 1;
        table.Remove("b");
        table.Remove("e");
        table["c"] = 2;
        foreach (var key in "xyz".Select(c => c.ToString())) table[key] = 1;
        Assert.Equal("aycdxfz", string.Concat(table.AsTable().Keys));
    }

    /// <summary>
    /// Each row lists whether a node says that it reads as int, uint, long, ulong, number and bool, and whether it counts as true.
    /// </summary>
    [Fact]
    public void Every_kind_tells_what_it_is()
    {
        (Node Node, string Is, string Text)[] rows =
        [
            (-1, "i-l-n-t", "-1"), (0, "iul-n-t", "0"), (5u, "iul-n-t", "5"), (2147483648u, "-ul-n-t", "2147483648"),
            (2.9, "i-l-n-t", "2.9"),
            (7L, "--l-n-t", "7"), (Node.NewULong(7), "---Ln-t", "7"), (true, "-----bt", "True"), (false, "-----b-", "False"),
            ("", "------t", ""),
            (Node.NewNull(), "-------", "null"), (Node.empty, "-------", ""), (Node.NewArray(), "------t", "array of 0"),
            (Node.NewTable(), "------t", "table of 0"),
        ];
        foreach (var (node, expected, text) in rows)
        {
            bool[] answers = [node.IsInt(), node.IsUInt(), node.IsLong(), node.IsULong(), node.IsNumber(), node.IsBool(),
                node ? true : false];
            Assert.Equal((expected, text), (string.Concat(answers.Zip("iulLnbt", (yes, letter) => yes ? letter : '-')), node.ToString()));
        }
    }

    [Fact]
    public void Casts_and_container_calls_work_on_their_own_kind_only()
    {
        Node array = new List<Node> { 1 }, table = new Dictionary<string, Node> { ["a"] = 1 }, number = 5u;
        Assert.Equal((true, 5, 5u, 5.0, 5L, "x"),
            ((bool)Node.NewBool(true), (int)number, (uint)number, (double)number, (long)number, (string)Node.NewString("x")));
        Assert.Equal((1, 1), ((int)((List<Node>)array)[0], (int)((Dictionary<string, Node>)table)["a"]));
        array.Clear();
        Assert.Equal(0, array.Count);

        Assert.All<Func<object>>([() => (bool)number, () => (string)number, table.AsArray, array.AsTable],
            cast => Assert.Throws<InvalidCastException>(cast));
        Assert.All<Action>([number.Clear, () => array.Remove("a"), () => table.Remove(0), () => array["a"] = 1, () => table[0] = 1],
            call => Assert.Throws<NotSupportedException>(call));
        Assert.Equal("18446744073709551615", new Printer().String(Node.NewULong(ulong.MaxValue)));
    }
}
