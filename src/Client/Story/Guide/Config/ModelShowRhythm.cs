namespace BTGuide.Editor.Config;

/// <summary>How the speaker appears: at once, sliding in, or fading in.</summary>
enum ModelShowRhythm { 无节奏 = 0, 边缘位移出现 = 1, 渐现 = 2 }
