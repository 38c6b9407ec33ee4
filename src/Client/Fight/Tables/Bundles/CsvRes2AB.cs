namespace ZorvGame;

sealed class CsvRes2AB() : ListedTable<string, Res2ABData>(RepeatedKey.Replace)
{
    public Dictionary<string, Res2ABData> m_Map => Rows;
    public List<Res2ABData> m_list => AllRows;

    public static CsvRes2AB CreateCSV() => new();

    public void AddData(Res2ABData row) => Add(row);
}
