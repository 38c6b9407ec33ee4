using System.Globalization;
using ZorvGame;

namespace Packer.Fight;

/// <summary>Makes a height grid of a text: a square of whole numbers in hundredths, with an even side and the highest y in the first line.</summary>
static class HeightGrid
{
    public static byte[] FromText(string text)
    {
        string[][] rows = [.. text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        int side = rows.Length;
        if (side % 2 != 0 || rows.Any(row => row.Length != side)) throw new FormatException("a height grid needs an even number of lines, and as many numbers in each");
        var stream = new JGameStream(sizeof(int) * (2 + side * side));
        stream.WriteInt(side / 2);
        stream.WriteInt(side / 2);
        for (int x = 0; x < side; x++)
            for (int y = 0; y < side; y++) stream.WriteInt(int.Parse(rows[side - 1 - y][x], CultureInfo.InvariantCulture));
        return stream.GetBuffer()!;
    }
}
