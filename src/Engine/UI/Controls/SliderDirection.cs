namespace Engine.UI.Controls;

/// Where the greater values lie.
public enum SliderDirection : byte { LeftToRight, RightToLeft, BottomToTop, TopToBottom }
