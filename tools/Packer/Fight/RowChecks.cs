using ZorvGame;
using static ZorvGame.eAllCSV;

namespace Packer.Fight;

/// <summary>The checks that concern one table: repeated keys, the order of rows, and lists that must match a count.</summary>
sealed class RowChecks(SourceTable table, Mistakes mistakes)
{
    public void Run()
    {
        if (table.KeyWidth > 0) Unique(table.SoundRows, [.. Enumerable.Range(0, table.KeyWidth).Select(table.Layout.NameAt)]);
        switch (table.Id)
        {
            case eAC_CsvTextCfg:
                Unique(table.SoundRows.Where(row => row["strid"] != ""), "strid");
                break;
            case eAC_ExpeditionMapStrength:
                Unique(table.SoundRows.Where(row => row.Number("SpawnID") >= 1), "MapID", "SpawnID");
                Unique(table.SoundRows.Where(row => row.Number("SpawnID") < 1 && row.Number("PosID") == 0), "MapID", "MonsterID");
                break;
            case eAC_CsvPlayerLevelPropCfg:
                ListsMatch("LevelCount", mayBeLonger: false, "nMaxHP", "nAttack", "nDefence");
                break;
            case eAC_CsvPlayerExtraCfg:
                ListsMatch("StarCount", mayBeLonger: true, "HPAdditional", "AtkAdditional", "DefAdditional");
                break;
            case eAC_CsvTimelineCfg:
                Unique(table.SoundRows.Where(row => row["Index"] != CsvTimelineCfg.BindMarker), "Index");
                BindingsFollowATimeline();
                break;
            case eAC_CsvTimelineEventCfg:
                Consecutive();
                break;
            case eAC_CsvTimelineSubtitleCfg:
                Consecutive();
                FramesRise();
                break;
        }
    }

    void Unique(IEnumerable<SourceRow> rows, params string[] key)
    {
        var seen = new Dictionary<string, SourceRow>();
        foreach (var row in rows)
        {
            var value = string.Join(", ", key.Select(column => $"{column} {(row[column] == "" ? "0" : row[column])}"));
            if (!seen.TryAdd(value, row))
                mistakes.Add(row, key[^1], $"the key {value} is repeated; it is first in {seen[value].Path}:{seen[value].Line}");
        }
    }

    void ListsMatch(string countColumn, bool mayBeLonger, params string[] lists)
    {
        foreach (var row in table.SoundRows)
        {
            foreach (var list in lists)
            {
                int wanted = row.Number(countColumn), length = row.Numbers(list).Length;
                if (length < wanted || length > wanted && !mayBeLonger)
                    mistakes.Add(row, list, $"the list has {length} entries, but {countColumn} is {wanted}");
            }
        }
    }

    void BindingsFollowATimeline()
    {
        foreach (var row in table.Rows.GroupBy(row => row.Path).Select(file => file.First())
            .Where(row => row["Index"] == CsvTimelineCfg.BindMarker))
            mistakes.Add(row, "Index", "a binding (-1) must follow the row of its timeline");
    }

    void Consecutive()
    {
        var seen = new HashSet<string>();
        string? current = null;
        foreach (var row in table.SoundRows)
        {
            if (row.Cells[0] != current && !seen.Add(row.Cells[0]))
                mistakes.Add(row, table.Layout.NameAt(0), $"the rows of timeline {row.Cells[0]} must be consecutive");
            current = row.Cells[0];
        }
    }

    void FramesRise()
    {
        foreach (var row in table.SoundRows.Where(row => row.Numbers("FrameRegion") is not [var first, var last] || last < first))
            mistakes.Add(row, "FrameRegion", "it needs first:last, and the last frame must not come before the first");
    }
}
