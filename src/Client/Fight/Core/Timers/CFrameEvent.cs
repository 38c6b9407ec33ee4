namespace ZorvGame;

/// <summary>A frame timer; it counts milliseconds.</summary>
sealed class CFrameEvent : OneShotTimer<int>;
