namespace ZorvGame;

sealed class TLEventData
{
    [Column(0)] public int timelineId;
    [Column(1)] public int eventId;
    [Column(2)] public int Duration;                    // the frame at which it fires
    [Column(3)] public string EventParams = "";
    [Column(4)] public int WorldPosIndex;               // a guide button goes over "EventPosRoot/pos" + this; -1 is the screen's origin
    [Column(5)] public string animatorTrigger = "";
}
