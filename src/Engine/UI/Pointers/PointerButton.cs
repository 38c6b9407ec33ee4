namespace Engine.UI.Pointers;

/// <summary>A finger counts as the left button.</summary>
public enum PointerButton : byte { Left, Right, Middle }
