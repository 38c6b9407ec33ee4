namespace Engine.UI.Texts;

/// First counts units; Top is in pixels from the rectangle's pivot, y up.
public readonly record struct TextLine(int First, float Top, float Height);
