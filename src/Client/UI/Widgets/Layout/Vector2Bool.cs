namespace Client.UI.Widgets.Layout;

/// <summary>A flag for each axis.</summary>
record struct Vector2Bool(bool x, bool y)
{
    public static readonly Vector2Bool allTrue = new(true, true);
    public static readonly Vector2Bool allFalse = new(false, false);
}
