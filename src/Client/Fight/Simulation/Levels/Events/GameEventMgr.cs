namespace ZorvGame;

/// <summary>
/// Fires the events of the current level by their ids. Each event calls the callback with the serial number once it is complete:
/// at once, or, for a spawn group, when the group has ended.
/// </summary>
sealed class GameEventMgr : ServerSingleton<GameEventMgr>
{
    static int s_EventIndex;

    /// <summary>A new serial number for a list of events.</summary>
    public static int GenerateEventIndex() => s_EventIndex++;

    /// <summary>0, which is no event, for a text that is no number.</summary>
    public static int GameEventConvert(string text) => CellText.ToInt(text);

    /// <summary>Returns whether an event was fired. The id 0 is complete at once.</summary>
    public bool TriggerGameEventByEventId(int serial, int shotId, int eventId, Action<int>? onComplete)
    {
        if (eventId == 0)
        {
            onComplete?.Invoke(serial);
            return false;
        }
        if (CMapMgr.Get() is not { } map || BattleTables.Event(map.m_sceneId, eventId) is not { } row)
        {
            Debuger.LogError("GameShot", "EventId {0} is Not Exist", eventId);
            return false;
        }
        new LevelEvent(row, serial, shotId, onComplete).SendEvent();
        return true;
    }

    /// <summary>Returns how often the callback will be called in all. An empty list counts as one event that is complete at once.</summary>
    public int TriggerGameEventsByEventIds(int serial, int shotId, ReadOnlySpan<int> eventIds, Action<int>? onComplete)
    {
        if (eventIds.IsEmpty)
        {
            onComplete?.Invoke(serial);
            return 1;
        }
        var fired = 0;
        foreach (var eventId in eventIds)
            if (eventId != 0 && TriggerGameEventByEventId(serial, shotId, eventId, onComplete)) fired++;
        return fired;
    }

    public bool TriggerGameEventEventStr(int serial, int shotId, string eventId, Action<int>? onComplete) =>
        TriggerGameEventByEventId(serial, shotId, GameEventConvert(eventId), onComplete);

    /// <summary>The ids are separated by semicolons.</summary>
    public int TriggerGameEventsByEventStr(int serial, int shotId, string eventIds, Action<int>? onComplete) =>
        TriggerGameEventsByEventStrs(serial, shotId, eventIds.Split(';', StringSplitOptions.RemoveEmptyEntries), onComplete);

    public int TriggerGameEventsByEventStrs(int serial, int shotId, IEnumerable<string> eventIds, Action<int>? onComplete) =>
        TriggerGameEventsByEventIds(serial, shotId, [.. eventIds.Select(GameEventConvert)], onComplete);
}
