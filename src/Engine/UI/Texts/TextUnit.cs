namespace Engine.UI.Texts;

/// <summary>The pen position and advance of one UTF-16 unit, in pixels from the rectangle's pivot.</summary>
public readonly record struct TextUnit(float X, float Width);
