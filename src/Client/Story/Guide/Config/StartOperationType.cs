namespace BTGuide.Editor.Config;

/// <summary>When a guide starts: at once, after closing all windows, or once the player has closed them.</summary>
enum StartOperationType { 直接开始 = 1, 关闭所有窗口开始 = 2, 等待所有窗口关闭 = 3 }
