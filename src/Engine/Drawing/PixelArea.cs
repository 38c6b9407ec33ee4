namespace Engine.Drawing;

/// A part of a picture in whole pixels, from the lower left corner.
public readonly record struct PixelArea(int X, int Y, int Width, int Height);
