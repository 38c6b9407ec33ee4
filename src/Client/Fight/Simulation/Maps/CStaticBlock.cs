namespace ZorvGame;

/// <summary>
/// A map's walk grid: square cells of one logic unit, blocked or free. Its bytes are half the side as an int32, then four cells
/// a byte in bits 1 to 4, all cells of x = 0 first.
/// </summary>
sealed class CStaticBlock
{
    const int CellsPerByte = 4;

    bool[] m_world = [];

    public int mWidth { get; private set; }
    public int mHeight => mWidth;

    /// <summary>
    /// The bytes of a grid that is drawn as text: "#" for a blocked cell and "." for a free one, the highest y in the first line.
    /// Throws a FormatException that names the line if the text is not such a square with an even side.
    /// </summary>
    public static byte[] FromText(string text)
    {
        var lines = text.ReplaceLineEndings("\n").TrimEnd('\n').Split('\n');
        var side = lines.Length;
        if (side % 2 != 0) throw new FormatException($"line {side}: a walk grid needs an even number of lines");
        var bytes = new byte[sizeof(int) + side * side / CellsPerByte];
        new JGameStream(bytes).WriteInt(side / 2);
        foreach (var (row, line) in lines.Index())
        {
            if (line.Length != side || line.AsSpan().ContainsAnyExcept('#', '.'))
                throw new FormatException(
                    $"line {row + 1}: a walk grid of {side} lines needs {side} characters in each, all \"#\" or \".\"");
            for (var x = 0; x < side; x++)
            {
                var cell = x * side + (side - 1 - row);
                if (line[x] == '#') bytes[sizeof(int) + cell / CellsPerByte] |= Bit(cell);
            }
        }
        return bytes;
    }

    /// <summary>False if the size is negative or the data is shorter than it says; the grid then stays as it was.</summary>
    public bool Load(JGameStream stream)
    {
        if (stream.ReadInt(out var half) < sizeof(int) || half < 0 || stream.GetRest() < (long)half * half) return false;
        var bytes = new byte[half * half];
        stream.Read(bytes);
        mWidth = half * 2;
        m_world = new bool[bytes.Length * CellsPerByte];
        for (var cell = 0; cell < m_world.Length; cell++) m_world[cell] = (bytes[cell / CellsPerByte] & Bit(cell)) != 0;
        return true;
    }

    /// <summary>Whether a fixed-point position is blocked. Nothing outside the grid is blocked.</summary>
    public bool Isblock(long x, long y) => Isblock(FixedMath.ToInt(x), FixedMath.ToInt(y));

    /// <summary>Whether the cell with these indices is blocked.</summary>
    public bool Isblock(int x, int y) => (uint)x < (uint)mWidth && (uint)y < (uint)mHeight && m_world[x * mWidth + y];

    static byte Bit(int cell) => (byte)(2 << (cell % CellsPerByte));
}
