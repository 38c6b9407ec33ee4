using System.Collections;
using Client.Script;
using Engine;
using static ZorvGame.StatEvent;

namespace ZorvGame;

/// <summary>Tracks the prologue: a user id and test groups that stay with the device, and events for the attribution service.</summary>
static class Stat
{
    const string UidKey = "WexmoorUID", STAT_INDEX = "statIndex_";

    /// <summary>
    /// The delay in seconds from a cutscene's tracking hook to each event. Test group B overrides some in the table below.
    /// </summary>
    public static readonly Dictionary<StatEvent, float> StatEventDelayTime = new()
    {
        [VIDEO1_SHOT1_MASK] = 3,
        [VIDEO1_SHOT2_KILL] = 9,
        [VIDEO1_SHOT3_OPEN] = 11.7f,
        [VIDEO1_SHOT4_CASH] = 13.4f,
        [VIDEO2_SHOT1_LEAVE_BANK] = 3,
        [VIDEO2_SHOT2_GRAB_CAR] = 11.2f,
        [VIDEO3_SHOT1_DRIVING_1] = 5,
        [VIDEO3_SHOT1_DRIVING_2] = 10,
        [VIDEO3_SHOT2_GARAGE_TALKING_1] = 16,
        [BEGIN_WAREHOUSE_MEETING] = 4,
        [WAREHOUSE_MEETING_TALKING_P1] = 5,
        [WAREHOUSE_MEETING_TALKING_P2] = 10,
        [WAREHOUSE_MEETING_TALKING_P3] = 15,
        [WAREHOUSE_MEETING_TALKING_P4] = 20,
        [WAREHOUSE_MEETING_TALKING_P5] = 25,
        [WAREHOUSE_MEETING_TALKING_P6] = 30,
    };

    public static readonly Dictionary<StatEvent, float> BTestStatEventDelayTime = new()
    {
        [VIDEO3_SHOT2_GARAGE_TALKING_1] = 21,
        [BEGIN_WAREHOUSE_MEETING] = 4,
        [WAREHOUSE_MEETING_TALKING_P1] = 5,
        [WAREHOUSE_MEETING_TALKING_P2] = 10,
        [WAREHOUSE_MEETING_TALKING_P3] = 15,
        [WAREHOUSE_MEETING_TALKING_P4] = 20,
    };

    static string? _uid;

    public static void InitUID()
    {
        if (!Preferences.Has(UidKey)) Preferences.Set(UidKey, Guid.NewGuid().ToString());
        _uid = Preferences.GetText(UidKey);
    }

    /// <summary>Null until InitUID has run.</summary>
    public static string? GetUID() => _uid;

    /// <summary>The variant chosen on the A/B panel, or else the device's own group.</summary>
    public static int GetABTest() => Client.Inst() is { test_ABTest: not -1 and var chosen } ? chosen : Group("ABTest");

    public static int IsRPG2Boss() => Group("RPG2Boss");
    public static bool IsBTest() => true;
    public static int IsOpenBattleSuccessView() => 0;
    public static int GetRPG2MapId() => 5;
    public static int GetRPG3MapId() => 6;

    /// <summary>The preference key for callers that keep a value for each event.</summary>
    public static string GetKey(StatEvent statEvent) => STAT_INDEX + (int)statEvent;

    public static void TrackFacebookEvent(string statEvent) =>
        ZVUtil.TrackAdjustCustomEvent(new Hashtable { ["GuideLog"] = $"[NewHandTrack][{statEvent}]" });

    public static void TrackFacebookEvent(StatEvent statEvent) => TrackFacebookEvent(statEvent.ToString());

    public static void TrackEventAlpha(StatEvent statEvent) => TrackFacebookEvent(statEvent);

    /// <summary>The device's test group: 0 or 1, drawn at random once for each installation.</summary>
    static int Group(string key)
    {
        if (!Preferences.Has(key)) Preferences.Set(key, Random.Shared.Next(2));
        return Preferences.GetInt(key);
    }
}
