namespace Engine.UI.Controls;

/// <summary>Where the greater values lie.</summary>
public enum SliderDirection : byte { LeftToRight, RightToLeft, BottomToTop, TopToBottom }
