namespace BTGuide.Editor.Config;

/// <summary>How the speaker leaves: without a rhythm, sliding out, or at once.</summary>
enum ModelHideRhythm { 无节奏 = 0, 位移到边缘消失 = 1, 直接消失 = 2 }
