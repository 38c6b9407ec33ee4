using client_netio_quend_protocol;
using Engine;
using Engine.Content;
using Packer.Making;
using ProtoBuf;
using Protocol.Files;
using Protocol.Messages;

namespace Packer.Tables;

/// <summary>Makes files of static data out of folders of tables. A table is a JSON file named after its message.</summary>
static class StaticData
{
    /// <summary>Packs each subfolder of content into a file of the same name in target.</summary>
    public static void Write(string content, string target)
    {
        Directory.CreateDirectory(target);
        foreach (var folder in Directory.EnumerateDirectories(content))
            WholeFile.Write(Path.Combine(target, Path.GetFileName(folder) + ".bytes.txt"), Make(folder));
    }

    public static byte[] Make(string folder)
    {
        using var bytes = new MemoryStream();
        Serializer.Serialize(bytes, Pack(folder));
        return bytes.ToArray();
    }

    static ClientResponse Pack(string folder)
    {
        var schema = Path.GetFileName(folder).StartsWith("document_", StringComparison.Ordinal) ? "doc_main" : "game_main";
        var answer = new ClientResponse();
        foreach (var file in Folders.FilesIn(folder, "*.json").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            using var bytes = new MemoryStream();
            SourceErrors.Naming(file, () => Serializer.NonGeneric.Serialize(bytes, Read(File.ReadAllBytes(file), $"{schema}.{name}")));
            answer.table_dom_data.Add(new TableDomData { table_name = name, dom_data = bytes.ToArray() });
        }
        return answer;
    }

    static object Read(byte[] json, string message)
    {
        var type = typeof(ITableRow).Assembly.GetType(message) ?? throw new FormatException($"there is no message {message}");
        using var document = DataFile.Parse(json);
        var table = MessageReader.Read(type, document.RootElement, "");
        if (type.GetProperty("list")?.GetValue(table) is IEnumerable<ITableRow> rows) CheckIds(rows);
        return table;
    }

    /// <summary>Rejects duplicate ids, which would make the client refuse the whole table.</summary>
    static void CheckIds(IEnumerable<ITableRow> rows)
    {
        var places = new Dictionary<int, int>();
        foreach (var (index, row) in rows.Index())
            if (!places.TryAdd(row.id, index)) throw new FormatException($"list[{index}].id is {row.id}, as in list[{places[row.id]}]");
    }
}
