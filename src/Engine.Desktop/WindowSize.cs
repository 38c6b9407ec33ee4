namespace Engine.Desktop;

/// <summary>The size of a window in the system's units, of which some systems have fewer than pixels.</summary>
/// <param name="Scale">
/// How much larger texts are on the screen that it is for. At another scale, the size would look wrong. Older builds have stored none. Then
/// it is 0, and the size counts at any scale.
/// </param>
public readonly record struct WindowSize(int Width, int Height, bool IsMaximised = false, float Scale = 0)
{
    /// <summary>How much of the screen's width or height the first window takes, at least and at most.</summary>
    const float LeastShare = 0.7f, LargestShare = 0.9f;

    /// <summary>The least window's size, as a part of the design's. Everything in it can still be hit.</summary>
    const float LeastPart = 0.4f;

    /// <summary>
    /// The size in which a window opens: that of the last time, if the screen has the same scale, and room for it. Otherwise it has the
    /// shape of the design, enlarged by the screen's scale, but is neither a stamp on a large screen nor too large for a small one.
    /// </summary>
    public static WindowSize ToOpen(WindowSize? last, WindowSize design, (int Width, int Height) room, float scale)
    {
        if (last is { Width: > 0, Height: > 0 } size && (size.Scale == scale || size.Scale == 0)
            && size.Width <= room.Width && size.Height <= room.Height)
        {
            var least = Least(design, room, scale);
            return size with { Width = Math.Max(size.Width, least.Width), Height = Math.Max(size.Height, least.Height), Scale = scale };
        }
        var whole = design.TimesIn(room);
        return design.Times(Math.Clamp(scale, LeastShare * whole, LargestShare * whole)) with
        {
            IsMaximised = last is { IsMaximised: true },
            Scale = scale,
        };
    }

    /// <summary>How small the player can make the window. On a small screen, it still fits beside another one.</summary>
    public static WindowSize Least(WindowSize design, (int Width, int Height) room, float scale) =>
        design.Times(Math.Min(LeastPart * scale, design.TimesIn(room) / 2));

    /// <summary>How much larger the size could be in this room.</summary>
    float TimesIn((int Width, int Height) room) => MathF.Min((float)room.Width / Width, (float)room.Height / Height);

    WindowSize Times(float factor) => new((int)MathF.Round(Width * factor), (int)MathF.Round(Height * factor));
}
