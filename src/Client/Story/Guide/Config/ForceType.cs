namespace BTGuide.Editor.Config;

/// <summary>
/// How a guide binds the player: it can be interrupted, is forced, is only a hint, or ends when something else is touched.
/// </summary>
enum ForceType { 可中断指引 = 0, 强制指引 = 1, 提示 = 2, 当其它对象响应交互时中断 = 3 }
