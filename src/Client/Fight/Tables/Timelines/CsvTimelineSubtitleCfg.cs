/*
 * Groups subtitle rows into one TimelineSubtitleList per id: CreateRun makes the list, and Append
 * adds rows in call order. AddData stores a finished list under its own Index.
 */
namespace ZorvGame;

sealed class CsvTimelineSubtitleCfg() : RunTable<TimelineSubtitleList, TLSubtitleData>("Timeline字幕表有重复的配置字段:{0}")
{
    public static CsvTimelineSubtitleCfg CreateCSV() => new();

    public void AddData(TimelineSubtitleList? subtitles)
    {
        if (subtitles != null) Store(subtitles.Index, subtitles);
    }

    protected override TimelineSubtitleList CreateRun(int id) => new(id);

    protected override void Append(TimelineSubtitleList run, TLSubtitleData row) => run.AddTLSubtitleData(row);
}
