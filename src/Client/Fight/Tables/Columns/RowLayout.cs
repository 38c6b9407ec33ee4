using System.Reflection;

namespace ZorvGame;

/// <summary>
/// The columns of one kind of row, in the order of their positions. It reads and writes whole rows. Any thread may use it.
/// </summary>
sealed class RowLayout
{
    readonly (int Index, CellBinding Binding, string IfEmpty)[] _read;

    public RowLayout(IEnumerable<Column> columns)
    {
        Columns = [.. columns.OrderBy(column => column.Index)];
        _read = [.. Columns.Where(c => c.Binding != null && c.Declaration.IsRead)
            .Select(c => (c.Index, c.Binding!, c.Declaration.ReadEmptyAs))];
    }

    /// <summary>Positions that nobody reads or saves are missing here.</summary>
    public IReadOnlyList<Column> Columns { get; }

    public int Width => Columns[^1].Index + 1;

    /// <summary>The columns that the class declares with <see cref="ColumnAttribute"/>.</summary>
    public static RowLayout Of<TRow>() => Declared<TRow>.Layout;

    /// <summary>Another layout for the same class: the named columns, at positions 0, 1, 2 and so on.</summary>
    public RowLayout Pick(params string[] names) => new(names.Select((name, index) => Find(name)! with { Index = index }));

    public Column? Find(string name) => Columns.FirstOrDefault(column => column.Name == name);

    /// <summary>Every position has a name of its own, because a repeated name fails a load.</summary>
    public string NameAt(int index) => At(index)?.Name ?? $"unused{index}";

    /// <summary>The value that the row has in one of its first columns, which tables use as keys.</summary>
    public TKey KeyOf<TKey>(object row, int column) => ((CellBinding<TKey>)Columns[column].Binding!).Get(row);

    public void Read(CsvEx csv, int rowIndex, object row)
    {
        var at = 0;
        try
        {
            foreach (var (index, binding, ifEmpty) in _read)
            {
                at = index;
                var cell = csv.GetData(rowIndex, index);
                binding.Read(row, cell == "" ? ifEmpty : cell);
            }
        }
        catch (FormatException e)
        {
            throw new CellException(rowIndex, at, e.Message);
        }
    }

    /// <summary>Appends the row to the raw cells and returns its index.</summary>
    public int Write(CsvEx csv, object row)
    {
        var rowIndex = csv.AddRow();
        foreach (var column in Columns) csv.SetData(rowIndex, column.Index, column.Binding?.Write(row));
        return rowIndex;
    }

    /// <summary>Gives the raw table its three header lines; the second repeats the first.</summary>
    public void SetTitleOf(CsvEx csv)
    {
        string[] names = [.. Enumerable.Range(0, Width).Select(NameAt)];
        csv.SetCNameENameType(names, names, [.. Enumerable.Range(0, Width).Select(index => TypeOf(At(index)?.Shape))]);
    }

    Column? At(int index) => Columns.FirstOrDefault(column => column.Index == index);

    static CsvEx.eTypes TypeOf(CellShape? shape)
    {
        if (shape is not { Separator: null, Item: var item }) return CsvEx.eTypes.TypeString;
        if (item.IsEnum) return CsvEx.eTypes.TypeEnum;
        return Type.GetTypeCode(item) switch
        {
            TypeCode.Int32 => CsvEx.eTypes.TypeInt,
            TypeCode.UInt32 => CsvEx.eTypes.TypeUint,
            TypeCode.Single => CsvEx.eTypes.Typefloat,
            TypeCode.Boolean => CsvEx.eTypes.TypeBool,
            _ => CsvEx.eTypes.TypeString,
        };
    }

    static class Declared<TRow>
    {
        public static readonly RowLayout Layout = new(
            from member in typeof(TRow).GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            let declaration = member.GetCustomAttribute<ColumnAttribute>()
            where declaration != null
            select CellFormats.Bind(member, declaration));
    }
}
