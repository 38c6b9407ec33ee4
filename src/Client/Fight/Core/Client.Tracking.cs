/*
 * Turns each cutscene hook into delayed analytics reports: the hook passes a delay table and its
 * events to Track, which starts one TrackLater routine per event.
 */
using System.Collections;
using Engine.Routines;
using static ZorvGame.StatEvent;

namespace ZorvGame;

// The tracking hooks that the prologue's cutscenes call. Each reports its events after their delays.
sealed partial class Client
{
    /// <summary>
    /// Both warehouse hooks send these, so an event added here needs a delay in both tables.
    /// </summary>
    static readonly StatEvent[] s_meeting =
        [BEGIN_WAREHOUSE_MEETING, WAREHOUSE_MEETING_TALKING_P1, WAREHOUSE_MEETING_TALKING_P2, WAREHOUSE_MEETING_TALKING_P3,
            WAREHOUSE_MEETING_TALKING_P4];

    public void StatVideo1Event() =>
        Track(Stat.StatEventDelayTime, VIDEO1_SHOT1_MASK, VIDEO1_SHOT2_KILL, VIDEO1_SHOT3_OPEN, VIDEO1_SHOT4_CASH);
    public void StatVideo2Event() => Track(Stat.StatEventDelayTime, VIDEO2_SHOT1_LEAVE_BANK, VIDEO2_SHOT2_GRAB_CAR);
    public void StatTimeline3Event() => Track(Stat.StatEventDelayTime, VIDEO3_SHOT1_DRIVING_1, VIDEO3_SHOT1_DRIVING_2);
    public void StatAMoveToTable() => Track(Stat.StatEventDelayTime, VIDEO3_SHOT2_GARAGE_TALKING_1);
    public void StatBMoveToTable() => Track(Stat.BTestStatEventDelayTime, VIDEO3_SHOT2_GARAGE_TALKING_1);
    public void StatAWareHouseTimelineEvent() =>
        Track(Stat.StatEventDelayTime, [.. s_meeting, WAREHOUSE_MEETING_TALKING_P5, WAREHOUSE_MEETING_TALKING_P6]);
    public void StatBWareHouseTimelineEvent() => Track(Stat.BTestStatEventDelayTime, s_meeting);
    /// <summary>
    /// Brings its own one-entry table, with a delay of 3 seconds.
    /// </summary>
    public void StatMotorPassEvent() => Track(new() { [MOTOR_PASSBY] = 3 }, MOTOR_PASSBY);

    void Track(Dictionary<StatEvent, float> delays, params StatEvent[] events)
    {
        // The routines run side by side, so delays count from this call: 2 and 5 report at 2 and 5
        // seconds, not at 2 and 7. An event without a delay throws, after those before it have
        // been started.
        foreach (var statEvent in events) StartRoutine(TrackLater(statEvent, delays[statEvent]));
    }

    static IEnumerator TrackLater(StatEvent statEvent, float seconds)
    {
        yield return Wait.Seconds(seconds);
        Stat.TrackFacebookEvent(statEvent);
    }
}
