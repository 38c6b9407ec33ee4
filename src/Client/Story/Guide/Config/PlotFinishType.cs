namespace BTGuide.Editor.Config;

/// <summary>When a message plot ends: at once, or when scripts end it.</summary>
enum PlotFinishType { 立即 = 1, 手动 = 2 }
