namespace Engine.UI.Pointers;

/// A finger counts as the left button.
public enum PointerButton : byte { Left, Right, Middle }
