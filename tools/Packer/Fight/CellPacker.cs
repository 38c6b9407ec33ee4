/*
 * Checks a table's cell against its column's shape and rewrites it in the packed form. Pack deals
 * with the whole cell, its empty forms and its separator; PackValue and PackMember convert one
 * value each. Errors are FormatExceptions, to which Pack adds a hint about the separator where
 * that may be the cause.
 */
using ZorvGame;

namespace Packer.Fight;

/// <summary>
/// Turns a cell as people write it into the text that the client reads. It refuses what the client would silently read as zero.
/// </summary>
static class CellPacker
{
    /// <summary>Throws a FormatException that says what the cell should be.</summary>
    public static string Pack(Column column, string cell)
    {
        var shape = column.Shape;
        // These two checks come before the return for strings, since text cells must keep to them
        // as well.
        if (cell.Contains('\n')) throw new FormatException("a packed table can't carry a line break in a cell");
        if (cell.Contains(',')) throw new FormatException($"a packed table can't carry the comma in '{cell}'");
        // Text is passed on untrimmed, so its spaces survive.
        if (shape.Item == typeof(string)) return cell;

        cell = cell.Trim();
        if (cell == "") return column.Declaration.PackEmptyAs;
        if (shape.None?.Contains(cell) == true) return cell;
        if (shape.Separator is not { } separator) return PackValue(shape.Item, cell);

        var parts = cell.Split(separator, StringSplitOptions.TrimEntries);
        // A Parts of 0 leaves the number of parts open.
        if (shape.Parts > 0 && parts.Length != shape.Parts)
            throw new FormatException($"'{cell}' needs {shape.Parts} parts with '{separator}' between them");
        try
        {
            return string.Join(separator, parts.Select(part => PackValue(shape.Item, part)));
        }
        catch (FormatException error) when (parts.Length > 1 || cell.AsSpan().ContainsAny(";|"))
        {
            throw new FormatException($"{error.Message}; this column's parts have '{separator}' between them");
        }
    }

    static string PackValue(Type type, string text)
    {
        if (type.IsEnum) return PackMember(type, text);
        if (type == typeof(int)) return CellText.StrictInt(text).ToIntString();
        if (type == typeof(uint))
            return CellText.Of(CellText.AsUInt(text) ?? throw new FormatException($"'{text}' is not a whole number from 0 up"));
        // A float is only checked and keeps its spelling, whereas whole numbers are written anew.
        if (type == typeof(float))
            return float.IsFinite(CellText.StrictFloat(text)) ? text : throw new FormatException($"'{text}' is not a finite number");
        return text.ToLowerInvariant() switch
        {
            "1" or "true" => "1",
            "0" or "false" => "0",
            _ => throw new FormatException($"'{text}' is not a flag: write 1, 0, true, false or nothing"),
        };
    }

    /// <summary>0 is always accepted, since an empty cell means the same.</summary>
    static string PackMember(Type type, string text)
    {
        // Names are matched with their case, and anything else is tried as a number. The casts to
        // int need an enum whose underlying type is int.
        var number = Enum.IsDefined(type, text) ? (int)Enum.Parse(type, text) : CellText.AsInt(text);
        if (number is { } value && (value == 0 || Enum.IsDefined(type, value))) return value.ToIntString();
        throw new FormatException(
            $"'{text}' is none of {string.Join(", ", Enum.GetNames(type).Select(name => $"{name} ({(int)Enum.Parse(type, name)})"))}");
    }
}
