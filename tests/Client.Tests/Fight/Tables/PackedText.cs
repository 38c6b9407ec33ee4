using System.Text;
using ZorvGame;

namespace Client.Tests.Fight.Tables;

/// <summary>Tables in the positional form that the client reads, written by hand and not through the packer.</summary>
static class PackedText
{
    public static byte[] Of(string rows)
    {
        var names = string.Join(',', Enumerable.Range(0, 64).Select(column => $"c{column}"));
        return Encoding.UTF8.GetBytes($"{names}\n{names}\nint\n{rows}");
    }

    public static T With<T>(this T table, params string[] rows) where T : CsvExWrapper
    {
        table.Load(Of(string.Join('\n', rows)), Encoding.UTF8);
        return table;
    }

    /// <summary>A new, empty table of this class, which shares no rows with any other.</summary>
    public static CsvExWrapper Create(string name) =>
        name == nameof(CsvMapCfg)
            ? new CsvMapCfg([])
            : (CsvExWrapper)Activator.CreateInstance(typeof(CsvMgr).Assembly.GetType("ZorvGame." + name)!)!;

    /// <summary>The rows that the table saves, without the header and the empty cells at the end of each.</summary>
    public static string SavedRows(this CsvExWrapper table)
    {
        var text = new MemoryStream();
        table.Save(text, Encoding.UTF8);
        return string.Join('\n', Encoding.UTF8.GetString(text.ToArray()).Split('\n').Skip(3).Select(row => row.TrimEnd(',')));
    }
}
