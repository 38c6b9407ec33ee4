namespace Client.WorldMap.Views;

/// <summary>A rectangle of map cells.</summary>
record struct RectInt(int X, int Y, int Width, int Height);
