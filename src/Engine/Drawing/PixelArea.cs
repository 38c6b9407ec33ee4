namespace Engine.Drawing;

/// <summary>A part of a picture in whole pixels, from the lower left corner.</summary>
public readonly record struct PixelArea(int X, int Y, int Width, int Height);
