using TinyJSON;

namespace DevServer.Game;

/// <summary>One user, told by the device's id. Lives as long as the server.</summary>
public sealed class Player(uint id, TableFiles files)
{
    readonly Dictionary<string, Node> _tables = [];

    public uint Id { get; } = id;

    /// <summary>Of the last "init", in milliseconds since 1970.</summary>
    public long LoginTime { get; set; }

    /// <summary>What the client calls its application; configuration is kept by it.</summary>
    public string Application { get; set; } = "";

    /// <summary>The player's own copy of a table: what a command changes in it stays. Made from the file on first use.</summary>
    public Node this[string table]
    {
        get => _tables.TryGetValue(table, out var own) ? own : _tables[table] = files.Parse(table);
        set => _tables[table] = value;
    }

    internal Node? Own(string table) => _tables.GetValueOrDefault(table);
}
