using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// Progress that points to what an author has taken back, such as a hero, a stage or a letter. It is taken out of a player's table before
/// commands and clients see that, and put back before the player is saved. So nothing else has to expect it, and it counts again if the
/// content comes back. Numbers that are only compared do no harm and stay, such as the guides done and the letters sent.
/// </summary>
sealed class Orphans(TableFiles files)
{
    readonly List<(string Table, Action PutBack)> _taken = [];

    string _table = "";             // the one that TakeOut looks through

    /// <summary>Makes a table whole again; without a name, all of them.</summary>
    public void PutBack(string? table = null)
    {
        for (var i = _taken.Count - 1; i >= 0; i--)
        {
            if (table != null && _taken[i].Table != table) continue;
            _taken[i].PutBack();
            _taken.RemoveAt(i);
        }
    }

    /// <summary>Call it when the player's tables have been replaced by whole ones.</summary>
    public void Forget() => _taken.Clear();

    /// <summary>A file that is missing or has a mistake says nothing about what is gone.</summary>
    public void TakeOut(string table, Node own)
    {
        _table = table;
        var file = files.TryParse(table);
        var land = table.StartsWith("world_", StringComparison.Ordinal) ? files.Map?.Land : null;
        switch (table)
        {
            case "team" when file != null:
                KeepRows(own["heroes"], hero => HasRow(file["heroes"], "id", hero));
                if (Team.WithoutStrangers(own) is { } members) Replace(own, "members", members);
                break;
            case "story" when files.TryParse("story_nodes") is { } chapter:
                Limit(own, "reached", chapter["nodes"].Count);
                KeepEntries(own, (name, node) => name != "untold" || chapter["nodes"][node.AsInt() - 1]["after"].IsAny());
                foreach (var node in chapter["nodes"].AsArray())
                    if (node["recalls"] is var recalled && recalled.IsTable() && own["answers"].IsTable())
                        KeepEntries(own["answers"], (number, answer) =>
                            number != recalled.Text("node") || answer.AsInt() <= recalled["answers"].Count);
                break;
            case "city_building" or "city_area" when file != null:
                KeepEntries(own, (id, _) => file[id].IsAny());
                if (table == "city_building" && files.TryParse("city_rules") is { } rules)
                    foreach (var (id, building) in own.AsTable())
                        if (rules["buildings"][id].IsArray()) Limit(building, "lv", rules["buildings"][id].Count + 1);
                break;
            case "mail" when files.TryParse("mail_sources") is { } sources:
                KeepRows(own["letters"], letter => HasRow(sources["letters"], "text", letter));
                break;
            case "world_camp" when land != null:
                KeepRows(own["camps"], camp => camp.Int("id") <= land.Camps.Count);
                if (own.Int("besieged") > land.Camps.Count) Replace(own, "besieged", 0);
                break;
            case "world_march" when land != null && file != null:
                KeepRows(own["marches"], march =>
                    march["camp"].IsAny() ? march.Int("camp") <= land.Camps.Count : HasRow(file["marches"], "id", march));
                break;
            case "world_fog" when land != null:
                foreach (var provinces in (Node[])[own["provinces"], own["areas"]])
                    KeepRows(provinces, province => province.AsInt() <= land.Provinces.Count);
                break;
        }
    }

    static bool HasRow(Node rows, string key, Node row) => rows.AsArray().Exists(other => other[key].IsSameAs(row[key]));

    void KeepRows(Node list, Predicate<Node> exists)
    {
        if (!list.IsArray()) return;
        var rows = list.AsArray();
        for (var i = rows.Count - 1; i >= 0; i--)
        {
            if (exists(rows[i])) continue;
            var row = rows[i];
            rows.RemoveAt(i);
            var followers = rows.Count - i;             // new letters come before the others
            _taken.Add((_table, GiveBack));

            void GiveBack()
            {
                // Another army may have set out since the camp of the first one was gone.
                if (!row["id"].IsAny() || !HasRow(list, "id", row)) rows.Insert(Math.Max(0, rows.Count - followers), row);
            }
        }
    }

    void KeepEntries(Node table, Func<string, Node, bool> exists)
    {
        foreach (var (name, value) in table.AsTable().Where(entry => !exists(entry.Key, entry.Value)).ToList())
        {
            table.Remove(name);
            _taken.Add((_table, () => table.AsTable().TryAdd(name, value)));
        }
    }

    void Limit(Node row, string name, int greatest)
    {
        if (row.Int(name) > greatest) Replace(row, name, greatest);
    }

    /// <summary>The old value comes back unless a command has set another one.</summary>
    void Replace(Node row, string name, Node value)
    {
        var old = row[name];
        row[name] = value;
        _taken.Add((_table, GiveBack));

        void GiveBack()
        {
            if (row[name].IsSameAs(value)) row[name] = old;
        }
    }
}
