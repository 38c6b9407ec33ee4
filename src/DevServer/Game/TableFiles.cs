using System.Text.Json;
using client_netio_protocol;
using Engine.Content;
using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The tables in content/server/tables. A missing or invalid one throws an InvalidDataException with its path.
/// </summary>
/// <param name="folders">The first that has a table counts.</param>
public sealed class TableFiles(string[] folders, ServerFiles? files = null)
{
    static readonly JsonDocumentOptions s_comments = new() { CommentHandling = JsonCommentHandling.Skip };

    readonly ServerFiles _files = files ?? new();
    Parser _parser;

    /// <summary>The world map, if the content has one.</summary>
    public LandFile? Map { get; init; }

    /// <summary>Tables whose JSON text comes from a function, not from a file.</summary>
    public Dictionary<string, Func<byte[]>> Computed { get; } = [];

    /// <summary>Tables without a file, which are the same for all players.</summary>
    public Dictionary<string, Node> Given { get; } = [];

    /// <summary>NAME.json goes out as binary JSON, text/NAME.json as text, bytes/NAME as it is.</summary>
    static (string Path, DomDataType Type)[] Places(string folder, string table) =>
    [
        (Path.Combine(folder, table + ".json"), DomDataType.BJSON),
        (Path.Combine(folder, "text", table + ".json"), DomDataType.JSON),
        (Path.Combine(folder, "bytes", table), DomDataType.BINARY),
    ];

    (string Path, DomDataType Type) Find(string table)
    {
        if (!IsName(table)) throw new InvalidDataException($"A table can't be called '{table}'");
        foreach (var place in folders.SelectMany(folder => Places(folder, table)))
            if (_files.Exists(place.Path)) return place;
        throw new InvalidDataException($"There is no table {Places(folders[^1], table)[0].Path}");
    }

    /// <summary>Whether the table is neither computed nor given.</summary>
    public bool IsFromFile(string table) => !Computed.ContainsKey(table) && !Given.ContainsKey(table) && Has(table);

    public bool Has(string table) =>
        IsName(table) && folders.SelectMany(folder => Places(folder, table)).Any(place => _files.Exists(place.Path));

    /// <summary>Whether a table or command name is safe. Names come from clients, and must not be able to escape the folder.</summary>
    public static bool IsName(string name) => name != "" && name.All(c => char.IsAsciiLetterOrDigit(c) || c == '_');

    public Node Parse(string table)
    {
        var path = Find(table).Path;
        var json = _files.ReadJson(path);
        try
        {
            JsonDocument.Parse(json, s_comments).Dispose();      // validate first: the client's parser accepts truncated JSON
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}: {JsonMistake.Describe(error)}", error);
        }
        return _parser.Load(json.Span)
            ?? throw new InvalidDataException($"{path}: clients read no // comments (but /* */) and no numbers like 0E2");
    }

    /// <summary>Throws an InvalidDataException for the first file with a mistake.</summary>
    public void Check()
    {
        var places = folders.SelectMany(static folder => (string[])[folder, Path.Combine(folder, "text")]);
        foreach (var path in places.SelectMany(_files.JsonIn))
            _ = Parse(Path.GetFileNameWithoutExtension(path));
    }

    /// <summary>Null if there is no such file, or it is invalid.</summary>
    public Node? TryParse(string table)
    {
        try
        {
            return Parse(table);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    public TableDomData Read(string table, Player? player)
    {
        if (Computed.TryGetValue(table, out var compute))
            return new TableDomData { table_name = table, dom_data = compute(), data_type = (int)DomDataType.JSON };
        if (Given.TryGetValue(table, out var given))
            return new TableDomData { table_name = table, dom_data = BinaryPrinter.Bytes(given), data_type = (int)DomDataType.BJSON };
        var file = Translated(table, player?.Language ?? 0);
        var (path, type) = Find(file);
        return new TableDomData { table_name = table, dom_data = Data(), data_type = (int)type };

        byte[] Data()
        {
            if (type == DomDataType.BINARY) return _files.Read(path);
            var tree = player?.Own(table) ?? Parse(file);
            if (table == "op_client_conf") tree = ForApplication(tree, player?.Application ?? "");
            return type == DomDataType.BJSON ? BinaryPrinter.Bytes(tree) : new Printer().Bytes(tree)!;
        }
    }

    /// <summary>A text table may have a translation beside it: text/NAME_lang1.json is for the language with the id 1.</summary>
    string Translated(string table, int language) =>
        $"{table}_lang{language}" is var name && IsName(name)
            && folders.Any(folder => _files.Exists(Path.Combine(folder, "text", name + ".json"))) ? name : table;

    /// <summary>Wraps the value as clients expect it: keyed by application id, and serialised into a JSON string.</summary>
    static Node ForApplication(Node extraInfo, string application) => new Dictionary<string, Node>
    {
        [application] = new Dictionary<string, Node> { ["extra_info"] = new Printer().String(extraInfo)! },
    };
}
