using TinyJSON;

namespace DevServer.Game;

/// <summary>One user, identified by device id.</summary>
public sealed class Player(uint id, TableFiles files)
{
    /// <summary>The tables that the running command has accessed, and so may have changed.</summary>
    readonly HashSet<string> _accessed = [];

    public uint Id { get; } = id;

    /// <summary>The time of the last "init" request, in Unix milliseconds.</summary>
    public long LoginTime { get; set; }

    /// <summary>The server's time at the request that is being answered, in Unix milliseconds.</summary>
    public long Now { get; set; }

    /// <summary>The client's application id, which is the key of its configuration.</summary>
    public string Application { get; set; } = "";

    /// <summary>The id of the client's language.</summary>
    public int Language { get; set; }

    /// <summary>The tables in which the player differs from the files.</summary>
    internal Dictionary<string, Node> Tables { get; set; } = [];

    /// <summary>The player's own copy of a table, read from its file on first use. Changes that commands make to it are kept.</summary>
    public Node this[string table]
    {
        get => this[table] = Own(table) ?? files.Parse(table);
        set
        {
            Tables[table] = value;
            _accessed.Add(table);
        }
    }

    /// <summary>Whether the content or the player has the table. Reading one that is nowhere fails.</summary>
    public bool Has(string table) => Own(table) != null || files.Has(table);

    /// <summary>The player's own copy, or null. Rows that the file has gained since the copy was made are taken over.</summary>
    internal Node? Own(string table)
    {
        if (!Tables.TryGetValue(table, out var own)) return null;
        if (files.TryParse(table) is { } file) AddMissing(own, file);
        return own;
    }

    /// <summary>Rows are the members of a table, and in a list the tables with an "id".</summary>
    static void AddMissing(Node own, Node file)
    {
        if (own.IsTable() && file.IsTable())
        {
            foreach (var (name, row) in file.AsTable())
                if (own[name].IsAny()) AddMissing(own[name], row);
                else own[name] = row;
        }
        else if (own.IsArray() && file.IsArray())
        {
            own.AsArray().AddRange(file.AsArray().FindAll(row => row.IsTable() && row["id"].IsAny()
                && !own.AsArray().Exists(known => known.IsTable() && known["id"].ValueEquals(row["id"]))));
        }
    }

    /// <summary>
    /// After the server's clock was set back, an upgrade or a march that is under way would last until its old finish. So whatever has a
    /// "start" in the future, and a "finish", begins now. Returns the tables that have changed.
    /// </summary>
    public string[] MoveFutureTimes()
    {
        string[] moved = [.. Tables.Where(table => MoveFutureTimes(table.Value)).Select(static table => table.Key)];
        _accessed.UnionWith(moved);
        return moved;
    }

    bool MoveFutureTimes(Node node)
    {
        if (node.IsArray()) return node.AsArray().Count(MoveFutureTimes) > 0;
        if (!node.IsTable()) return false;
        if (!node["start"].IsNumber() || !node["finish"].IsNumber()) return node.AsTable().Values.Count(MoveFutureTimes) > 0;
        var lead = node["start"].AsLong() - Now;
        if (lead <= 0) return false;
        node["start"] = Now;
        node["finish"] = node["finish"].AsLong() - lead;
        return true;
    }

    /// <summary>Ends a command that has failed, with the tables from before it.</summary>
    internal void Restore(Dictionary<string, Node> tables)
    {
        Tables = tables;
        _accessed.Clear();
    }

    /// <summary>
    /// Ends a command, and returns whether it has accessed any table. Copies that still equal their files are dropped, so that edits of
    /// rules reach old players too.
    /// </summary>
    internal bool Settle()
    {
        var hasAccessed = _accessed.Count > 0;
        foreach (var table in _accessed)
            if (files.TryParse(table)?.ValueEquals(Tables[table]) == true) Tables.Remove(table);
        _accessed.Clear();
        return hasAccessed;
    }
}
