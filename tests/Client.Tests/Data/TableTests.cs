using Client.Data;
using Client.Tests.Net;
using Xunit;

namespace Client.Tests.Data;

public class TableTests : NetTest
{
    static void Add(params long[] sequences)
    {
        foreach (var sequence in sequences) BinDatabase.AddTable("t", 0, [(byte)sequence], sequence, 1, null);
    }

    /// <summary>Pops all versions of the table and returns their numbers, oldest first.</summary>
    static string Versions()
    {
        var found = new List<long>();
        while (BinDatabase.PopTable("t") is { } version) found.Add(version.m_data_seq);
        return string.Join(' ', found);
    }

    [Theory]
    [InlineData(false, new long[] { 3, 5, 4, 4 }, "30 40 40 50", 30, "30 50")]
    [InlineData(true, new long[] { 7, 5 }, "70", 50, "70")]
    [InlineData(true, new long[] { 7, 5, 9 }, "90", 50, "70 90")]
    [InlineData(true, new long[] { 0, 0 }, "20", 10, "10 20")]
    public void Versions_are_kept_in_order(bool full, long[] arriving, string kept, long pending, string told)
    {
        if (full) BinDatabase.UpdateIncTableName(new() { ["other"] = true });
        var heard = new List<long>();
        BinDatabase.SetTableSeqCbk((_, sequence) => heard.Add(sequence));
        Add(arriving);
        Assert.Equal((pending, told), (BinDatabase.GetSeqNo("t"), string.Join(' ', heard)));
        BinDatabase.SetTableSeqCbk((name, sequence) => Assert.Equal(("t", pending), (name, sequence)));
        BinDatabase.SetTableSeqCbk(null);
        Assert.Equal(kept, Versions());
        Assert.Equal(0, BinDatabase.GetSeqNo("t"));
    }

    [Fact]
    public void Only_changed_tables_are_listed()
    {
        string Listed(string table, byte[]? digest)
        {
            BinDatabase.ClearUpdateTableNameList();
            BinDatabase.AddTable(table, 0, [1], 0, 1, digest);
            return string.Join(' ', BinDatabase.GetUpdateTableNameList());
        }
        BinDatabase.AddMd5FilterTable("t");
        (string Listed, string Table, byte[]? Digest)[] rows =
        [
            ("t", "t", [1]), ("", "t", [1]), ("t", "t", [2]), ("t", "t", null), ("t", "t", null), ("t", "t", []), ("t", "t", []),
            ("free", "free", [1]), ("free", "free", [1]),
        ];
        foreach (var (listed, table, digest) in rows) Assert.Equal(listed, Listed(table, digest));
    }

    [Fact]
    public void Readers_get_one_version()
    {
        Add(1, 2);
        var item = Database.GetTable("t", need_pop: false);
        Assert.Equal((10L, (byte)1), (item.m_data_seq, item.m_data![0]));
        Add(3);
        Assert.Equal(10, Database.GetTable("t", need_pop: false).m_data_seq);
        Assert.Same(item, Database.GetTable("t", need_pop: true));
        Assert.Equal((30L, (byte)3, ""), (item.m_data_seq, item.m_data![0], Versions()));

        Add(2);                                  // arrives out of order
        Add(5);
        Assert.Equal(50, Database.GetTable("t", need_pop: true).m_data_seq);
        Assert.Null(Database.GetTable("none", need_pop: true).m_data);
    }

    [Fact]
    public void Readers_of_whole_tables_get_the_newest_version()
    {
        Add(1, 2);
        Assert.Equal(20, Database.GetTableRPG("t").m_data_seq);
        Assert.Equal(["t"], BinDatabase.ClearTableNameListSeqByNodeType(1));
        Add(3);
        Assert.Equal(30, Database.GetTableRPG("t").m_data_seq);
        Assert.Equal("10 20 30", Versions());
    }
}
