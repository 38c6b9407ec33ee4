using ZorvGame;

namespace Packer.Fight;

/// <summary>One line of a source file, with its cells already packed and at their positions.</summary>
sealed class SourceRow(RowLayout layout, string path, int line)
{
    public string Path => path;
    public int Line => line;

    /// <summary>0 for the game's own tables; higher for those laid over them.</summary>
    public int Layer { get; init; }
    public string[] Cells { get; } = [.. Enumerable.Repeat("", layout.Width)];

    /// <summary>A cell was refused and left empty. Checks skip the row, so that one mistake is reported once.</summary>
    public bool IsFaulty { get; set; }

    public string this[string column] => Cells[layout.Find(column)!.Index];

    public int Number(string column) => CellText.ToInt(this[column]);

    /// <summary>The one number of a cell, or all numbers of a list.</summary>
    public int[] Numbers(string column) => CellText.ToInts(this[column], layout.Find(column)!.Shape.Separator ?? '|');
}
