using System.Text;

namespace ZorvGame;

/// <summary>Reads the container of all tables: a count, and for each table its id, the length of its text, and the text in UTF-8.</summary>
sealed class CsvListResource(ResInfo info) : Resource(info)
{
    /// <summary>The container's name in the package "static_files".</summary>
    public const string FileName = "allcsvinfo.bytes";

    /// <summary>The tables that OnLoadedLogic fills.</summary>
    public static Dictionary<int, CsvExWrapper?>? m_mapCSV;

    public static void SetCsvList(Dictionary<int, CsvExWrapper?> tables) => m_mapCSV = tables;

    /// <summary>
    /// False if the container is missing or cut short. A table that fails to load is logged and stays empty; the others load.
    /// </summary>
    public static bool OnLoadedLogic(byte[]? bytes) => Read(bytes, m_mapCSV ?? CsvMgr.Instance.m_mapCSV, CsvMgr.Instance);

    /// <summary>Like OnLoadedLogic, into any registry; it touches no static state.</summary>
    public static bool ReadInto(CsvMgr registry, byte[]? bytes) => Read(bytes, registry.m_mapCSV, registry);

    static bool Read(byte[]? bytes, Dictionary<int, CsvExWrapper?> tables, CsvMgr names)
    {
        if (bytes is not { Length: > 0 })
        {
            TableLog.Error($"The file {FileName} of the package static_files is missing or empty, so the fight game has no tables");
            return false;
        }
        var stream = new JGameStream(bytes);
        if (stream.ReadInt(out var count) != sizeof(int) || count < 0) return Damaged("its count of tables");
        for (var entry = 1; entry <= count; entry++)
        {
            var id = stream.ReadInt();
            if (stream.ReadInt(out var length) != sizeof(int) || length < 0 || length > stream.GetRest())
                return Damaged($"table {entry} of {count}");
            var text = new MemoryStream(bytes, (int)stream.GetOffset(), length);
            stream.GetStream()!.Position += length;

            if (!tables.TryGetValue(id, out var table))
                TableLog.Warning($"{FileName} holds a table with the unknown id {id}, which is skipped");
            else if (table?.Load(new JGameStream(text), Encoding.UTF8) == false)
                TableLog.Error("策划请注意**************************加载csv错误:" + names.GetName((eAllCSV)id));
        }
        return true;
    }

    static bool Damaged(string where)
    {
        TableLog.Error($"{FileName} is cut short or damaged at {where}; pack or download it again");
        return false;
    }
}
