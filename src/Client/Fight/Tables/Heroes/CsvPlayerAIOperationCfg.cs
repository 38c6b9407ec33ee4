/*
 * Stores scripted hero operations by stage and then hero, each pair holding a list. Add fills the
 * lists while loading, and GetCSVData searches one of them for an event.
 */
using Client.Common.Containers;

namespace ZorvGame;

sealed class CsvPlayerAIOperationCfg : TwoKeyTable<PlayerAIOperationCSV, List<PlayerAIOperationCSV>>
{
    /// <summary>By stage and hero, in file order.</summary>
    public Dictionary<int, Dictionary<int, List<PlayerAIOperationCSV>>> m_Data => Entries;

    public override int KeyWidth => 0;

    /// <summary>
    /// Flattens the lists of the one stage that SaveKey names; a stage without rows yields an empty
    /// sequence.
    /// </summary>
    protected override IEnumerable<PlayerAIOperationCSV> RowsToSave => Entries.Find(SaveKey)?.Values.SelectMany(rows => rows) ?? [];

    public static CsvPlayerAIOperationCfg CreateCSV() => new();

    public PlayerAIOperationCSV? GetCSVData(int stageId, int playerId, int eventId) =>
        Find(stageId, playerId).FirstWith(static row => row.ListenEventId, eventId);

    protected override bool Add(PlayerAIOperationCSV row)
    {
        // Appending lets one event have several rows for a stage and hero; GetCSVData then returns
        // the earliest.
        Entries.GetOrCreate(row.StageId).GetOrCreate(row.PlayerId).Add(row);
        return true;
    }
}
