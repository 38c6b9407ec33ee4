namespace BTGuide.Editor.Config;

/// <summary>How a target is highlighted: by a frame or by ripples.</summary>
enum FocusType { 外框 = 1, 波纹 = 2 }
