namespace Engine.UI.Texts;

/// <summary>First is the index of the line's first UTF-16 unit. Top is in pixels from the rectangle's pivot, y up.</summary>
public readonly record struct TextLine(int First, float Top, float Height);
