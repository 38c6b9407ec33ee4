using TinyJSON;

namespace DevServer.Game;

/// <summary>One user, identified by device id. It is kept until the server stops.</summary>
public sealed class Player(uint id, TableFiles files)
{
    readonly Dictionary<string, Node> _tables = [];

    public uint Id { get; } = id;

    /// <summary>The time of the last "init" request, in Unix milliseconds.</summary>
    public long LoginTime { get; set; }

    /// <summary>The server's time at the request that is being answered, in Unix milliseconds.</summary>
    public long Now { get; set; }

    /// <summary>The client's application id, which is the key of its configuration.</summary>
    public string Application { get; set; } = "";

    /// <summary>The player's own copy of a table, read from its file on first use. Changes that commands make to it are kept.</summary>
    public Node this[string table]
    {
        get => _tables.TryGetValue(table, out var own) ? own : _tables[table] = files.Parse(table);
        set => _tables[table] = value;
    }

    internal Node? Own(string table) => _tables.GetValueOrDefault(table);
}
