namespace ZorvGame;

/// <summary>The events of one cutscene, in order.</summary>
sealed class TimelineEventData(int index)
{
    public int Index = index;
    public List<TLEventData> EventList = [];

    /// <summary>Null past the end.</summary>
    public TLEventData? GetTLEventData(int position) => EventList.ElementAtOrDefault(position);

    public void AddTLEventData(TLEventData row) => EventList.Add(row);
}
