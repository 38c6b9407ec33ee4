namespace BTGuide.Editor.Config;

/// <summary>Where a click counts: on the target, or anywhere.</summary>
enum ClickType { 点击焦距区 = 1, 点击任意区 = 2 }
