/*
 * Turns each member that carries a ColumnAttribute into a Column with a typed binding, which
 * RowLayout later uses to read and write whole rows. Bind matches the declared kind together with
 * the member's type, so both must fit one arm of its switch. RowLayout calls it while it builds
 * the static layout of a row class, so an unsupported pairing fails at the first use of that
 * layout and not at some cell. Readers that throw a FormatException make RowLayout raise a
 * CellException, which leaves the whole table empty.
 */
using System.Numerics;
using System.Reflection;
using Engine;
using static ZorvGame.CellText;

namespace ZorvGame;

/// <summary>The table of cell formats: for each kind of cell and type of member, the cell's shape and how it is read and written.</summary>
static class CellFormats
{
    /// <summary>
    /// The declaration's Name wins over the member's own. As an example, a float declared Doubled
    /// reads 1.5 as 3 and saves 3 as 1.5.
    /// </summary>
    public static Column Bind(MemberInfo member, ColumnAttribute declaration)
    {
        // The cast holds because ColumnAttribute can only be put on fields and properties.
        var type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        // A shape describes the text and not the member: a float of kind Whole has the int shape.
        CellShape whole = new(typeof(int)), real = new(typeof(float)), text = new(typeof(string)), flag = new(typeof(bool));
        CellShape bars = new(typeof(int), '|'), semicolons = new(typeof(int), ';');
        // Both need three parts, but a lone 0 also counts as no value in the underscore form.
        CellShape vector = new(typeof(float), ';', 3), underscores = new(typeof(float), '_', 3, ["0"]);

        // Empty parts differ by arm. With bars, 1||3 gives [1, 3] in an int[], [1, null, 3] in an
        // int?[], and a FormatException in a List<int>; with semicolons, a List<int> drops the
        // empty part. An enum cell must hold a number, since ToInt turns a member's name into 0.
        return declaration.Kind switch
        {
            Cell.Plain when Is<int>() => Format(whole, ToInt, value => Of(value)),
            Cell.Plain when type.IsEnum => Format(new CellShape(type), ToInt, value => Of(value)),
            Cell.Plain when Is<uint>() => Format(new CellShape(type), ToUInt, value => Of(value)),
            Cell.Plain when Is<float>() => Format(real, ToFloat, value => Of(value)),
            Cell.Plain when Is<string>() => Verbatim(text),
            Cell.Plain when Is<bool>() => Format(flag, cell => cell == "1", Flag),
            Cell.Plain when Is<Color>() => Format(new CellShape(typeof(float), '_', 4), ToColor),
            Cell.Plain when Is<DateTime>() => Format(text, StrictDate, value => Of(value)),
            Cell.Plain when Is<NumberOrList>() => Format(bars, NumberOrList.Parse, value => value.ToString()),

            Cell.NumberIsOne when Is<bool>() => Format(flag, cell => ToInt(cell) == 1, Flag),
            Cell.NumberIsNotZero when Is<bool>() => Format(flag, cell => ToInt(cell) != 0, Flag),
            Cell.Whole when Is<float>() => Format<float>(whole, cell => ToInt(cell)),
            Cell.Doubled when Is<float>() => Format(real, cell => ToFloat(cell) * 2, value => Of(value / 2)),

            // In an int[] a part that is no number gives 0, in an int?[] it gives null, and in a List<int> it fails the load.
            Cell.Bars when Is<int[]>() => Format(bars, cell => ToInts(cell, '|'), list => list.ToArrayString("|")),
            Cell.Bars when Is<int?[]>() => Format(bars, cell => Array.ConvertAll(cell.Split('|'), part => AsInt(part))),
            Cell.Bars when Is<List<int>>() =>
                Format<List<int>>(bars, cell => [.. Parts(cell, '|', StrictInt)], list => list.ToArrayString("|")),
            Cell.Bars when Is<string[]>() =>
                Format(text, cell => FilledParts(cell, '|'), list => StringCfgUtility.JoinArray("|", list, "0")),
            Cell.Semicolons when Is<int[]>() => Format(semicolons, cell => ToInts(cell, ';'), list => list.ToArrayString(";")),
            Cell.Semicolons when Is<List<int>>() => Format<List<int>>(semicolons, cell => [.. FilledParts(cell, ';').Select(StrictInt)]),
            Cell.Semicolons when Is<string[]>() => Format(text, cell => cell.Split(';')),
            Cell.SemicolonsOrNone when Is<int[]>() =>
                Format(semicolons with { None = ["NULL"] }, StringCfgUtility.ParseIntArray,
                    list => StringCfgUtility.JoinArray(";", list, "0")),

            Cell.Vector when Is<Vector3>() => Format(vector, StrictVector3, StringCfgUtility.ReverseParseVector3),
            Cell.Doubled when Is<Vector3>() =>
                Format(vector, cell => StrictVector3(cell) * 2, value => StringCfgUtility.ReverseParseVector3(value / 2)),
            Cell.LenientVector when Is<Vector3>() => Format(vector, cell => ToVector3(cell, ';')),
            Cell.UnderscoreVector when Is<Vector3>() => Format(underscores, CustomMath.GetVector3),
            Cell.Pair when Is<float[]>() => Format(new CellShape(typeof(float), ';', 2), cell => Parts(cell, ';', ToFloat)),
            Cell.Range when Is<int[]>() => Format(new CellShape(typeof(int), ':', 2), cell => Parts(cell, ':', ToInt)),

            // A text property that parses the vector itself.
            Cell.Vector when Is<string>() => Verbatim(vector),
            Cell.UnderscoreVector when Is<string>() => Verbatim(underscores),

            _ =>
                throw new NotSupportedException(
                    $"{member.DeclaringType!.Name}.{member.Name}: a cell of kind {declaration.Kind} can't be read into a {type.Name}"),
        };

        // Compares exact types, so an enum doesn't pass as int, which is why enums have an arm of
        // their own.
        bool Is<T>() => type == typeof(T);

        // The text passes through unchanged both ways; the shape has no effect on reading.
        Column Verbatim(CellShape shape) => Format(shape, cell => cell, value => value);

        // Formats without a writer occur only in tables that are never saved.
        Column Format<T>(CellShape shape, Func<string, T> read, Func<T, string>? write = null) =>
            new(declaration.Index, declaration.Name ?? member.Name, shape, declaration, new CellBinding<T>(member, read, write));
    }

    /// <summary>
    /// Every true is saved as 1, so a 5 read by NumberIsNotZero comes back as 1.
    /// </summary>
    static string Flag(bool value) => value ? "1" : "0";

    /// <summary>
    /// An empty cell gives an empty array, where a plain Split would give one empty part.
    /// </summary>
    static string[] FilledParts(string cell, char separator) => cell.Split(separator, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// An empty cell is allowed and gives the default date; other unreadable text fails the load.
    /// </summary>
    static DateTime StrictDate(string cell) => cell == "" ? default : AsDate(cell) ?? throw new FormatException($"'{cell}' is not a date");
}
