namespace Engine.UI.Texts;

/// <summary>First counts units; Top is in pixels from the rectangle's pivot, y up.</summary>
public readonly record struct TextLine(int First, float Top, float Height);
