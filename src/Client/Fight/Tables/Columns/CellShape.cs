namespace ZorvGame;

/// <summary>What a well-formed cell looks like, for the packer's checks.</summary>
/// <param name="Item">The type of the cell, or of each of its parts.</param>
/// <param name="Separator">Null for a cell that is one value.</param>
/// <param name="Parts">The number of parts; 0 for a list of any length.</param>
/// <param name="None">Texts that, like the empty cell, stand for no value.</param>
sealed record CellShape(Type Item, char? Separator = null, int Parts = 0, string[]? None = null);
