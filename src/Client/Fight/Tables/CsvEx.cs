using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>
/// The raw cells of one table. Its text has three header lines (two of names, one of types) and then a row on each line.
/// There is no quoting, so no cell can hold a comma. A cell outside the table reads as the empty text.
/// </summary>
sealed partial class CsvEx
{
    /// <summary>The column types of the third header line. They are written back when saving, but reading ignores them.</summary>
    public enum eTypes { TypeUnknown, Typedouble, Typefloat, TypeInt, TypeUint, TypeBool, TypeString, TypeEnum }

    List<string[]> m_dt = [];
    string[] m_strArrEName = [];
    string[] m_strArrCName = [];
    eTypes[] m_IndexType = [];

    public bool HasTitle => m_strArrEName.Length > 0;

    public void SetCNameENameType(string[] chineseNames, string[] englishNames, eTypes[] types)
    {
        m_strArrCName = chineseNames;
        m_strArrEName = englishNames;
        m_IndexType = types;
    }

    public int GetRows() => m_dt.Count;

    /// <summary>Removes the rows; the header stays.</summary>
    public void Clear() => m_dt = [];

    /// <summary>Appends a row with an empty cell for each column name, and returns its index.</summary>
    public int AddRow()
    {
        m_dt.Add([.. Enumerable.Repeat("", m_strArrEName.Length)]);
        return m_dt.Count - 1;
    }

    /// <summary>Does nothing for a cell outside the table.</summary>
    public void SetData(int row, int column, string? text)
    {
        if (Contains(row, column)) m_dt[row][column] = text ?? "";
    }

    public string GetData(int row, int column) => Contains(row, column) ? m_dt[row][column] : "";

    public int GetIntData(int row, int column) => CellText.ToInt(GetData(row, column));

    public uint GetUIntData(int row, int column) => CellText.ToUInt(GetData(row, column));

    public float GetFloatData(int row, int column) => CellText.ToFloat(GetData(row, column));

    public bool GetBoolData(int row, int column) => GetData(row, column) == "1";

    public int[] GetIntArrayData(int row, int column, char separator) => CellText.ToInts(GetData(row, column), separator);

    public Vector3 GetVector3Data(int row, int column, char separator) => CellText.ToVector3(GetData(row, column), separator);

    public Color GetColorData(int row, int column) => CellText.ToColor(GetData(row, column));

    /// <summary>Reads a member's name or number; anything else gives the default.</summary>
    public T GetEnumData<T>(int row, int column) where T : struct, Enum =>
        Enum.TryParse(GetData(row, column), out T value) ? value : default;

    /// <summary>Always unknown: the types of the header play no part in reading.</summary>
    public eTypes GetType(int column) => eTypes.TypeUnknown;

    public static eTypes String2Type(string word) => Enum.GetValues<eTypes>().FirstOrDefault(type => Type2String(type) == word);

    public static string Type2String(eTypes type) => type switch
    {
        eTypes.Typedouble => "double",
        eTypes.Typefloat => "float",
        eTypes.TypeInt => "int",
        eTypes.TypeUint => "uint",
        eTypes.TypeBool => "bool",
        eTypes.TypeString => "string",
        eTypes.TypeEnum => "enum",
        _ => "",
    };

    /// <summary>Only the space character counts as white space; a tab doesn't.</summary>
    public static bool IsEmptyOrSpace(string? text) => !text.AsSpan().ContainsAnyExcept(' ');

    bool Contains(int row, int column) => (uint)row < (uint)m_dt.Count && (uint)column < (uint)m_dt[row].Length;
}
