using System.Numerics;

namespace Engine.Devices;

/// <summary>
/// The virtual screen that the program lays itself out for. Its size is fixed once the program shows something, as on a phone. A window
/// that is resized later shows it letterboxed, and drawn with the window's own pixels.
/// </summary>
public static class Screen
{
    /// <summary>How long a resized window keeps its size before texts are drawn anew, so that a drag of its edge stays smooth.</summary>
    const int RestingFrames = 6;

    static int s_restedFrames;

    public static int Width { get; private set; } = 1334;
    public static int Height { get; private set; } = 750;

    /// <summary>The area that no notch covers. On a desktop it is the whole screen.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    public static bool IsLandscape => Width >= Height;

    /// <summary>
    /// Seconds until the display may sleep; -1 for never. The value is stored but has no effect: a window keeps it awake until it is
    /// minimised.
    /// </summary>
    public static int SleepTimeout { get; set; } = -1;

    /// <summary>The screen's rectangle in the window, in window pixels from the lower left corner.</summary>
    public static Rect Area { get; private set; } = new(0, 0, 1334, 750);

    /// <summary>Window pixels for each of the screen's, as of the last time that the window's size was at rest.</summary>
    public static float Sharpness { get; private set; } = 1;

    /// <summary>Sets the screen's size. What was laid out before keeps the old one, so only a loading screen may come earlier.</summary>
    public static void Start(int width, int height)
    {
        Width = width;
        Height = height;
        Fit(width, height);
        Sharpness = 1;
    }

    /// <summary>Sets Area to the largest centred rectangle in the window that has the screen's aspect ratio.</summary>
    public static void Fit(int windowWidth, int windowHeight)
    {
        if (windowWidth <= 0 || windowHeight <= 0) return;              // some systems report size 0 while minimised
        var scale = MathF.Min((float)windowWidth / Width, (float)windowHeight / Height);
        var size = Vector2.Max(Vector2.One, new Vector2(MathF.Round(Width * scale), MathF.Round(Height * scale)));      // never 0 pixels
        // The screen's own size is rounded, too. A bar of one pixel would only come from that.
        if (windowWidth - size.X <= 1) size.X = windowWidth;
        if (windowHeight - size.Y <= 1) size.Y = windowHeight;
        var area = new Rect(MathF.Floor((windowWidth - size.X) / 2), MathF.Floor((windowHeight - size.Y) / 2), size.X, size.Y);
        s_restedFrames = area == Area ? s_restedFrames + 1 : 0;
        Area = area;
        if (s_restedFrames >= RestingFrames) Sharpness = Area.Width / Width;
    }

    public static Vector2 FromWindow(Vector2 point) => (point - Area.Min) * Width / Area.Width;

    public static Vector2 ToWindow(Vector2 point) => point * Area.Width / Width + Area.Min;
}
