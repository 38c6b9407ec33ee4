using ZorvGame;

namespace Packer.Fight;

/// <summary>Checks the tables against the resource list.</summary>
sealed class ResourceChecks(HashSet<int> resourceIds)
{
    public void Run(IReadOnlyDictionary<eAllCSV, SourceTable> tables, Mistakes mistakes)
    {
        foreach (var table in tables.Values)
            foreach (var column in table.Layout.Columns.Where(column => column.Declaration.IsResource))
                foreach (var row in table.SoundRows)
                    foreach (var id in row.Numbers(column.Name).Where(id => id > 0 && !resourceIds.Contains(id)))
                        mistakes.Add(row, column.Name, $"{ResourceList.File} has no resource {id}");

        // A scene preloads its music and its effects' sounds by their row ids.
        foreach (var sound in tables[eAllCSV.eAC_CsvSoundCfg].SoundRows)
            if (sound.Number("ResourceID") is > 0 and var id && id != sound.Number("csvId"))
                mistakes.Add(sound, "ResourceID", "it must equal csvId");
    }
}
