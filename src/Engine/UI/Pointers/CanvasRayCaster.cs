namespace Engine.UI.Pointers;

/// <summary>Lets pointers hit the graphics of the canvas on its object. Each nested canvas needs its own.</summary>
public sealed class CanvasRayCaster : UIPart;
