using System.Text;
using ZorvGame;

namespace Packer.Fight;

/// <summary>The rows of all source files of one table.</summary>
sealed class SourceTable(eAllCSV id, CsvExWrapper declared)
{
    public eAllCSV Id => id;
    public string Name => declared.GetType().Name;
    public RowLayout Layout => declared.Layout;
    public int KeyWidth => declared.KeyWidth;
    public List<SourceRow> Rows { get; } = [];

    /// <summary>The first of its files; null if it has none, and then it isn't packed.</summary>
    public string? FirstPath { get; private set; }

    public IEnumerable<SourceRow> SoundRows => Rows.Where(row => !row.IsFaulty);

    public void Append(SourceFile file, int layer, Mistakes mistakes)
    {
        FirstPath ??= file.Path;
        string[]? names = null;
        foreach (var (number, cells) in new CsvLines(file, mistakes).Read())
        {
            if (names == null)
            {
                names = [.. cells.Select(name => name.Trim())];
                CheckNames(names, text => mistakes.Add(file.Path, number, text));
            }
            else
            {
                Add(ReadRow(new SourceRow(Layout, file.Path, number) { Layer = layer }, names, cells, mistakes));
            }
        }
        if (names == null) mistakes.Add(file.Path, 0, "its first line must name the columns");
    }

    /// <summary>The text that the client reads: the three header lines, then every row at full width.</summary>
    public byte[] ToBytes()
    {
        var csv = new CsvEx();
        Layout.SetTitleOf(csv);
        foreach (var row in Rows)
        {
            var index = csv.AddRow();
            foreach (var (column, cell) in row.Cells.Index()) csv.SetData(index, column, cell);
        }
        return csv.ToBytes(new UTF8Encoding(false));
    }

    void Add(SourceRow row)
    {
        if (Rows is [var first, ..] && first.Layer < row.Layer && !IsBinding(row)) RemoveReplacedBy(row);
        Rows.Add(row);
    }

    /// <summary>
    /// Removes the rows of the same key in earlier layers. A timeline's bindings have no key, and are removed with their timeline.
    /// </summary>
    void RemoveReplacedBy(SourceRow row)
    {
        var width = Math.Max(KeyWidth, 1);
        var isReplaced = false;
        Rows.RemoveAll(old =>
        {
            if (!IsBinding(old)) isReplaced = old.Layer < row.Layer && old.Cells[..width].SequenceEqual(row.Cells[..width]);
            return isReplaced;
        });
    }

    bool IsBinding(SourceRow row) => id == eAllCSV.eAC_CsvTimelineCfg && row.Cells[0] == CsvTimelineCfg.BindMarker;

    void CheckNames(string[] names, Action<string> refuse)
    {
        foreach (var (index, name) in names.Index().Where(entry => !entry.Item.StartsWith('#')))
        {
            if (Layout.Find(name) == null)
                refuse(
                    $"{(name == "" ? $"column {index + 1}" : name)}: there is no such column; there are "
                        + $"{string.Join(", ", Layout.Columns.Select(column => column.Name))}");
            else if (Array.IndexOf(names, name) < index) refuse($"{name}: the column is named twice");
        }
    }

    SourceRow ReadRow(SourceRow row, string[] names, List<string> cells, Mistakes mistakes)
    {
        if (cells.Count > names.Length)
            Refuse($"column {names.Length + 1}", $"the row has {cells.Count} cells, but the first line has {names.Length} names");
        foreach (var column in Layout.Columns)
        {
            try
            {
                row.Cells[column.Index] = CellPacker.Pack(column, cells.ElementAtOrDefault(Array.IndexOf(names, column.Name)) ?? "");
                if (column.Index == 0 && CsvEx.IsEmptyOrSpace(row.Cells[0]))
                    Refuse(column.Name, "it must not be empty, or the client would skip the row");
            }
            catch (FormatException error)
            {
                Refuse(column.Name, error.Message);
            }
        }
        return row;

        void Refuse(string column, string text)
        {
            row.IsFaulty = true;
            mistakes.Add(row, column, text);
        }
    }
}
