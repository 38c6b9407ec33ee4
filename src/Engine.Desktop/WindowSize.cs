namespace Engine.Desktop;

/// <summary>The size of a window in the system's units, of which some systems have fewer than pixels.</summary>
/// <param name="Scale">
/// How much larger texts are on the screen that it is for. At another scale, the size would look wrong. 0, which is read where older builds
/// have stored none, suits any screen.
/// </param>
public readonly record struct WindowSize(int Width, int Height, bool IsMaximised = false, float Scale = 0)
{
    /// <summary>How much of the screen's width or height the first window takes, at least and at most.</summary>
    const float LeastShare = 0.7f, LargestShare = 0.9f;

    /// <summary>
    /// The size in which a window opens: that of the last time, if the screen has the same scale, and room for it. Otherwise it has the
    /// shape of the design, enlarged by the screen's scale, but is neither a stamp on a large screen nor too large for a small one.
    /// </summary>
    public static WindowSize ToOpen(WindowSize? last, WindowSize design, (int Width, int Height) room, float scale)
    {
        if (last is { Width: > 0, Height: > 0 } size && (size.Scale == scale || size.Scale == 0)
            && size.Width <= room.Width && size.Height <= room.Height)
            return size with { Scale = scale };
        var whole = MathF.Min((float)room.Width / design.Width, (float)room.Height / design.Height);
        var fitting = Math.Clamp(scale, LeastShare * whole, LargestShare * whole);
        return new WindowSize
        {
            Width = (int)MathF.Round(design.Width * fitting),
            Height = (int)MathF.Round(design.Height * fitting),
            IsMaximised = last is { IsMaximised: true },
            Scale = scale,
        };
    }
}
