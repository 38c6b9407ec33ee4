namespace Engine.UI.Controls;

/// <summary>How a toggle's mark comes and goes.</summary>
public enum ToggleTransition : byte { None, Fade }
