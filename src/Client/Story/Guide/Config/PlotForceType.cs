namespace BTGuide.Editor.Config;

/// <summary>How a plot binds the player: it can be interrupted, is forced, is only a hint, or does as its guide does.</summary>
enum PlotForceType { 可中断指引 = 0, 强制指引 = 1, 提示 = 2, 默认 = 100 }
