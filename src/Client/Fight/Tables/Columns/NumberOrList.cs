namespace ZorvGame;

/// <summary>A cell that holds one number, or a list such as 1|2|3 whose first entry is the number.</summary>
readonly record struct NumberOrList(int Number, int[]? List)
{
    public static NumberOrList Parse(string cell)
    {
        if (!cell.Contains('|')) return new NumberOrList(CellText.ToInt(cell), null);
        var list = CellText.ToInts(cell, '|');
        return new NumberOrList(list.FirstOrDefault(), list);
    }

    /// <summary>A list of one entry ends in a bar, so that it is read as a list again.</summary>
    public override string ToString()
    {
        if (List == null) return Number.ToIntString();
        var text = List.ToArrayString("|");
        return List.Length < 2 ? text + "|" : text;
    }
}
