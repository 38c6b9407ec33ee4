namespace ZorvGame;

/// <summary>The subtitles of one cutscene, in order.</summary>
sealed class TimelineSubtitleList(int index)
{
    public int Index = index;
    public List<TLSubtitleData> EventList = [];

    /// <summary>Null past the end.</summary>
    public TLSubtitleData? GetTLSubtitleData(int position) => EventList.ElementAtOrDefault(position);

    public void AddTLSubtitleData(TLSubtitleData row) => EventList.Add(row);
}
