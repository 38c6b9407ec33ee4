namespace Engine.UI.Pointers;

/// Lets pointers hit the graphics of the canvas on its object; those of canvases below need one of their own.
public sealed class CanvasRayCaster : UIPart;
