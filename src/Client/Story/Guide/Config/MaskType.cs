namespace BTGuide.Editor.Config;

/// <summary>What covers the screen: nothing, a mask with a hole, or black.</summary>
enum MaskType { 无 = 0, 聚焦 = 1, 黑幕 = 2 }
