namespace Engine.UI.Immediate;

/// <summary>
/// Identifies a control from frame to frame, by its component and its place in that component's calls. The default is no control.
/// </summary>
readonly record struct GuiId(long Owner, int Number);
