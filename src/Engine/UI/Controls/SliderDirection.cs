namespace Engine.UI.Controls;

/// <summary>The direction in which a slider's value increases.</summary>
public enum SliderDirection : byte { LeftToRight, RightToLeft, BottomToTop, TopToBottom }
