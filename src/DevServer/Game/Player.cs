using TinyJSON;

namespace DevServer.Game;

/// <summary>One user, identified by device id.</summary>
public sealed class Player(uint id, TableFiles files)
{
    /// <summary>The tables that the running command has accessed, and so may have changed.</summary>
    readonly HashSet<string> _accessed = [];

    /// <summary>
    /// The tables that the running command has looked up. It sees each as it was then, so it can look it up again while it goes through it.
    /// </summary>
    readonly HashSet<string> _open = [];

    readonly Orphans _orphans = new(files);

    bool _hasNewLead;                            // since the last command ended
    TimeSpan? _lastRequest;                      // by the clock that nobody can set; null before the first request since the server's start

    public uint Id { get; } = id;

    /// <summary>For the log. The device number doesn't belong there, because it opens the player's progress to whoever knows it.</summary>
    public override string ToString() => $"player {Id}";

    /// <summary>The player's time at the last "init" request, in Unix milliseconds.</summary>
    public long LoginTime { get; set; }

    /// <summary>The player's time at the request that is being answered, in Unix milliseconds.</summary>
    public long Now { get; set; }

    /// <summary>How many milliseconds the player's time is ahead of the server's clock.</summary>
    public long Lead { get; internal set; }

    /// <summary>The client's application id, which is the key of its configuration.</summary>
    public string Application { get; set; } = "";

    /// <summary>The id of the client's language.</summary>
    public int Language { get; set; }

    /// <summary>The tables in which the player differs from the files.</summary>
    internal Dictionary<string, Node> Tables { get; set; } = [];

    /// <summary>The player's own copy of a table, read from its file on first use. Changes that commands make to it are kept.</summary>
    public Node this[string table]
    {
        get
        {
            if (_open.Contains(table)) return Tables[table];
            this[table] = Own(table) ?? files.Parse(table);
            _open.Add(table);
            return Tables[table];
        }
        set
        {
            Tables[table] = value;
            _accessed.Add(table);
            _open.Remove(table);
        }
    }

    /// <summary>Whether the content or the player has the table. Reading one that is nowhere fails.</summary>
    public bool Has(string table) => Own(table) != null || files.Has(table);

    /// <summary>
    /// The player's own copy, or null. Rows that the file has gained since the copy was made are taken over, and what points to content
    /// that is gone is left out. Throws an InvalidDataException if the content lacks what the copy is held against.
    /// </summary>
    internal Node? Own(string table)
    {
        if (!Tables.TryGetValue(table, out var own)) return null;
        _orphans.PutBack(table);
        try
        {
            if (files.TryParse(table) is { } file) AddMissing(own, file);
            _orphans.TakeOut(table, own);
            return own;
        }
        catch (Exception error) when (error is InvalidCastException or NotSupportedException or ArgumentException)
        {
            throw new InvalidDataException($"The table {table} of {this} doesn't fit the content's tables: {error.Message}", error);
        }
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
                && !own.AsArray().Exists(known => known.IsTable() && known["id"].IsSameAs(row["id"]))));
        }
    }

    /// <summary>A table as its file has it now, for the rules that stand beside a player's progress.</summary>
    public Node FileOf(string table) => files.Parse(table);

    /// <summary>Gives the player the file's rows of a table again, in place of his own.</summary>
    public Node Renew(string table) => this[table] = FileOf(table);

    /// <summary>
    /// Takes the server's clock at a request. The player's own time never goes back: if the clock was set back, it goes on as if it hadn't
    /// been. So nothing that was begun or planned earlier has to wait until the clock shows the old time again.
    /// </summary>
    /// <param name="running">A clock that nobody can set.</param>
    public void FollowClock(long milliseconds, TimeSpan running)
    {
        if (Now > milliseconds + Lead)
        {
            var passed = running - (_lastRequest ?? running);
            Lead = Now + Math.Max((long)passed.TotalMilliseconds, 0) - milliseconds;
            _hasNewLead = true;
        }
        _lastRequest = running;
        Now = milliseconds + Lead;
    }

    /// <summary>Ends a command that has failed, with the tables from before it.</summary>
    internal void Restore(Dictionary<string, Node> tables)
    {
        Tables = tables;
        _accessed.Clear();
        _open.Clear();
        _orphans.Forget();
    }

    /// <summary>
    /// Ends a command, and returns whether there may be something to save. Copies that still equal their files are dropped, so that edits
    /// of rules reach old players too.
    /// </summary>
    internal bool Settle()
    {
        var mayHaveChanged = _accessed.Count > 0 || _hasNewLead;
        _orphans.PutBack();
        foreach (var table in _accessed)
            if (files.TryParse(table)?.IsSameAs(Tables[table]) == true) Tables.Remove(table);
        _accessed.Clear();
        _open.Clear();
        _hasNewLead = false;
        return mayHaveChanged;
    }
}
