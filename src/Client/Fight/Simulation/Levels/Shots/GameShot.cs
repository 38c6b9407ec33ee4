namespace ZorvGame;

/// <summary>
/// A running shot, which is one wave of a level: it fires its start events, waits for them and for its condition, and fires its end events.
/// </summary>
sealed class GameShot(GameShotCSV row)
{
    public readonly GameShotCSV drGameShot = row;
    public readonly ShotCondition CompleteComdition = ShotCondition.CreateCondtion(row);

    /// <summary>
    /// The number of start events that haven't completed. Most complete before Fire returns, which makes this negative for a moment.
    /// </summary>
    int _openStartEvents;

    public int Id => drGameShot.WaveId;

    public GameShotState State { get; private set; }

    public bool IsStartTriggered => State != GameShotState.None && _openStartEvents <= 0;

    /// <summary>One logic frame. False once the shot is over.</summary>
    public bool Update(bool checksCondition)
    {
        switch (State)
        {
            case GameShotState.None:
                var fired = Fire(drGameShot.StartEvents, _ => _openStartEvents--);
                _openStartEvents += fired;
                break;
            case GameShotState.GameShotCheck:
                if (!checksCondition || !IsStartTriggered || !CompleteComdition.IsMathConditional()) return true;

                // Nothing waits for the end events.
                Fire(drGameShot.EndEvents, null);
                break;
            case GameShotState.Idle:
                return false;
        }
        State++;
        return true;
    }

    int Fire(int[]? eventIds, Action<int>? onComplete) =>
        GameEventMgr.Instance.TriggerGameEventsByEventIds(GameEventMgr.GenerateEventIndex(), Id, eventIds, onComplete);
}
