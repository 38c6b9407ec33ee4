namespace Engine.UI.Controls;

/// How a toggle's mark comes and goes.
public enum ToggleTransition : byte { None, Fade }
