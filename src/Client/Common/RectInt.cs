namespace Client.Common;

/// <summary>A rectangle of map cells.</summary>
record struct RectInt(int X, int Y, int Width, int Height);
