namespace ZorvGame;

/// <summary>One column of a table. It has no binding if the table reads it with code of its own.</summary>
sealed record Column(int Index, string Name, CellShape Shape, ColumnAttribute Declaration, CellBinding? Binding = null);
