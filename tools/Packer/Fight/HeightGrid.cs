using System.Globalization;
using ZorvGame;

namespace Packer.Fight;

/// <summary>
/// Makes a height grid of a text: a square of whole numbers in hundredths, with an even side and the highest y in the first line.
/// </summary>
static class HeightGrid
{
    public static byte[] FromText(string text)
    {
        string[][] rows = [.. text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        var side = rows.Length;
        if (side == 0 || side % 2 != 0) throw new FormatException($"a height grid needs an even number of rows, not {side}");
        if (Array.FindIndex(rows, row => row.Length != side) is >= 0 and var odd)
            throw new FormatException($"row {odd + 1} needs {side} numbers, as many as there are rows");
        var stream = new JGameStream(sizeof(int) * (2 + side * side));
        stream.WriteInt(side / 2);
        stream.WriteInt(side / 2);
        for (var x = 0; x < side; x++)
            for (var y = 0; y < side; y++) stream.WriteInt(Height(side - 1 - y, x));
        return stream.GetBuffer()!;

        int Height(int row, int column) => int.TryParse(rows[row][column], CultureInfo.InvariantCulture, out var height)
            ? height
            : throw new FormatException($"row {row + 1}: '{rows[row][column]}' is no whole number");
    }
}
