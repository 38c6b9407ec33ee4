namespace ZorvGame;

/// <summary>
/// How a cell is written, where the field's type alone doesn't say. <see cref="CellFormats"/> lists the types that go with each kind.
/// </summary>
enum Cell
{
    Plain,

    /// <summary>A list such as 1|2|3.</summary>
    Bars,

    /// <summary>A list such as 1;2;3.</summary>
    Semicolons,

    /// <summary>A list such as 1;2;3. An empty cell, "0" and "NULL" give null.</summary>
    SemicolonsOrNone,

    /// <summary>x;y;z. Another number of parts gives the zero vector, and a part that is no number fails the load.</summary>
    Vector,

    /// <summary>x;y;z, where a part that is no number gives 0.</summary>
    LenientVector,

    /// <summary>x_y_z, otherwise like Vector.</summary>
    UnderscoreVector,

    /// <summary>A float or a Vector that the file holds at half its value.</summary>
    Doubled,

    /// <summary>Two floats, a;b. The member gets as many parts as the cell has and decides what a wrong count means.</summary>
    Pair,

    /// <summary>Two whole numbers, first:last, handed over like a Pair.</summary>
    Range,

    /// <summary>A whole number that is kept as a float.</summary>
    Whole,

    /// <summary>A flag that is set when the cell's number is 1.</summary>
    NumberIsOne,

    /// <summary>A flag that is set when the cell's number is not 0.</summary>
    NumberIsNotZero,
}
