namespace Engine.UI.Pointers;

/// <summary>Lets pointers hit the graphics of the canvas on its object; those of canvases below need one of their own.</summary>
public sealed class CanvasRayCaster : UIPart;
