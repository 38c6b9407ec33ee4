namespace ZorvGame;

/// <summary>A cutscene. Frames count at 60 a second.</summary>
sealed class TimelineCsvData
{
    [Column(0)] public int Index;
    [Column(1, IsResource = true)] public int TimelineResId;
    [Column(2)] public int StartTime;                   // the frame at which playback starts
    [Column(3)] public int Duration;                    // -1: it doesn't end by time
    [Column(4)] public int Layer;
    [Column(5)] public bool EnterBlackMask;
    [Column(6)] public bool EnterHideHead;
    [Column(7)] public string BGMParam = "";
    [Column(12)] public int EndChatIndex;               // the dialogue that follows it
    [Column(13)] public int FreshMonster;               // 0: skipping it creates the bound monsters
    [Column(14)] public int CamCullMask;
    [Column(16)] public int StartEvent;
    public List<TLBindData> BindList = [];
}
