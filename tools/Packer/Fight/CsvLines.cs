/*
 * Reads the text in a single pass with one cursor, _at, and a line count, _line, which the methods
 * share. Read takes a line cell by cell, and its loop steps over the line end. A second
 * enumeration would go on where the first one stopped.
 */
using System.Text;

namespace Packer.Fight;

/// <summary>Splits a CSV file as people and spreadsheets write it: with quotes, either line end, remarks and empty lines.</summary>
sealed class CsvLines(SourceFile file, Mistakes mistakes)
{
    readonly string _text = file.Text.TrimStart('\uFEFF').Replace("\r\n", "\n").Replace('\r', '\n');
    int _at;
    int _line = 1;

    /// <summary>The lines that have content, each with its number in the file.</summary>
    public IEnumerable<(int Number, List<string> Cells)> Read()
    {
        for (; _at < _text.Length; _at++, _line++)
        {
            if (_text[_at] == '#')
            {
                ReadUpTo("\n");
                continue;
            }
            // Taken before the cells are read, since a quoted cell with line breaks moves _line
            // on.
            var number = _line;
            List<string> cells = [ReadCell()];
            while (Take(',')) cells.Add(ReadCell());
            // Catches a remark whose '#' stands inside quotes, and rows of nothing but commas.
            if (!cells[0].StartsWith('#') && !cells.TrueForAll(string.IsNullOrWhiteSpace)) yield return (number, cells);
        }
    }

    string ReadCell()
    {
        if (!Take('"')) return ReadUpTo(",\n");
        var cell = new StringBuilder();
        while (true)
        {
            cell.Append(ReadUpTo("\""));
            if (!Take('"'))
            {
                // The search ran to the end of the text, so reading ends here; _line still names
                // the line where the cell began.
                mistakes.Add(file.Path, _line, "a quote is opened and never closed");
                return "";
            }
            // A doubled quote stands for one: "a""b" in quotes gives a"b.
            if (!Take('"')) break;
            cell.Append('"');
        }
        var quoted = cell.ToString();
        _line += quoted.Count('\n');
        return quoted + ReadUpTo(",\n");
    }

    /// <summary>
    /// Stops before the end character, which the caller must take.
    /// </summary>
    string ReadUpTo(string ends)
    {
        int start = _at, length = _text.AsSpan(start).IndexOfAny(ends);
        _at = length < 0 ? _text.Length : start + length;
        return _text[start.._at];
    }

    bool Take(char wanted)
    {
        if (_at >= _text.Length || _text[_at] != wanted) return false;
        _at++;
        return true;
    }
}
