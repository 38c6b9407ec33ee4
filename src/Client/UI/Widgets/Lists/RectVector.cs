namespace Client.UI.Widgets.Lists;

/// <summary>A list's padding, in canvas units.</summary>
record struct RectVector(float left, float right, float top, float bottom);
