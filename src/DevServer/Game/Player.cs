using TinyJSON;

namespace DevServer.Game;

/// One user, told by the device's id. Lives as long as the server.
public sealed class Player(uint id, TableFiles files)
{
    readonly Dictionary<string, Node> _tables = [];

    public uint Id { get; } = id;

    /// Of the last "init", in milliseconds since 1970.
    public long LoginTime { get; set; }

    /// What the client calls its application; configuration is kept by it.
    public string Application { get; set; } = "";

    /// The player's own copy of a table: what a command changes in it stays. Made from the file on first use.
    public Node this[string table]
    {
        get => _tables.TryGetValue(table, out var own) ? own : _tables[table] = files.Parse(table);
        set => _tables[table] = value;
    }

    internal Node? Own(string table) => _tables.GetValueOrDefault(table);
}
