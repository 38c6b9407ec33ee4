namespace ZorvGame;

/// <summary>The kinds of overlay cameras. The value is the camera's depth, so they draw in this order.</summary>
enum OverlayCameraType { Timeline, SLG_Game, UI, SLGUI, End }
