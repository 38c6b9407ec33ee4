namespace ZorvGame;

/// <summary>
/// Declares that a field of a row class is read from, and saved to, this column (counted from 0). A private property can stand in
/// where one column feeds several fields or only a part of one.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
sealed class ColumnAttribute(int index, Cell kind = Cell.Plain) : Attribute
{
    public int Index { get; } = index;
    public Cell Kind { get; } = kind;

    /// <summary>The column's name in source files, if it isn't the member's.</summary>
    public string? Name { get; init; }

    /// <summary>False for a column that is saved but that loading skips.</summary>
    public bool IsRead { get; init; } = true;

    /// <summary>The text that loading reads in place of an empty cell.</summary>
    public string ReadEmptyAs { get; init; } = "";

    /// <summary>The text that the packer writes in place of an empty cell.</summary>
    public string PackEmptyAs { get; init; } = "";

    /// <summary>
    /// The table that this column refers to. The packer checks that each number above 0 is an id in that table's first column.
    /// </summary>
    public eAllCSV Names { get; init; }

    /// <summary>
    /// With Names: both tables begin with a stage column, and the id is looked up in the second column of the same stage's rows.
    /// </summary>
    public bool InOwnStage { get; init; }

    /// <summary>The column holds ids of the fight game's resource list.</summary>
    public bool IsResource { get; init; }
}
