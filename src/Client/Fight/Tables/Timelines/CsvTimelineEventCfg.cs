/*
 * Groups event rows into one TimelineEventData per id: CreateRun makes it, and Append adds rows in
 * call order. AddData stores a finished one under its own Index.
 */
namespace ZorvGame;

sealed class CsvTimelineEventCfg() : RunTable<TimelineEventData, TLEventData>("TimelineEvent表有重复的配置字段:{0}")
{
    public static CsvTimelineEventCfg CreateCSV() => new();

    public void AddData(TimelineEventData? events)
    {
        if (events != null) Store(events.Index, events);
    }

    protected override TimelineEventData CreateRun(int id) => new(id);

    protected override void Append(TimelineEventData run, TLEventData row) => run.AddTLEventData(row);
}
