namespace Engine.UI.Controls;

/// <summary>How a toggle's mark appears and disappears.</summary>
public enum ToggleTransition : byte { None, Fade }
