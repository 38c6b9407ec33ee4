namespace Engine.UI.Texts;

/// <summary>Where the pen was for one UTF-16 unit, and how far it moved on; in pixels from the rectangle's pivot.</summary>
public readonly record struct TextUnit(float X, float Width);
