namespace ZorvGame;

/// <summary>A cell that makes its table's load fail. Row and column count from 0, and the header lines are not rows.</summary>
sealed class CellException(int row, int column, string message) : Exception(message)
{
    public int Row { get; } = row;
    public int Column { get; } = column;
}
