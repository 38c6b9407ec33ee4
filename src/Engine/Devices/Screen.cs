using System.Numerics;

namespace Engine.Devices;

/// <summary>The picture that the program draws. Its size is fixed at start, as on a phone; a window resized later shows it scaled, with bars.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 1334;
    public static int Height { get; private set; } = 750;

    /// <summary>The part that no notch covers: a desktop has none.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    public static bool IsLandscape => Width >= Height;

    /// <summary>Seconds until the screen may go dark, -1 for never. Only kept: an open window holds the screen awake.</summary>
    public static int SleepTimeout { get; set; } = -1;

    /// <summary>Where the picture lies in the window, in the window's pixels from its lower left corner.</summary>
    public static Rect Area { get; private set; } = new(0, 0, 1334, 750);

    /// <summary>Called once, before anything asks for the size.</summary>
    public static void Start(int width, int height)
    {
        (Width, Height) = (width, height);
        Fit(width, height);
    }

    /// <summary>The largest place in the middle of the window that has the picture's shape.</summary>
    public static void Fit(int windowWidth, int windowHeight)
    {
        if (windowWidth <= 0 || windowHeight <= 0) return;              // minimised on some systems
        var scale = MathF.Min((float)windowWidth / Width, (float)windowHeight / Height);
        var size = Vector2.Max(Vector2.One, new Vector2(MathF.Round(Width * scale), MathF.Round(Height * scale)));      // a minimised one may have none
        Area = new Rect(MathF.Floor((windowWidth - size.X) / 2), MathF.Floor((windowHeight - size.Y) / 2), size.X, size.Y);
    }

    public static Vector2 FromWindow(Vector2 point) => (point - Area.Min) * Width / Area.Width;

    public static Vector2 ToWindow(Vector2 point) => point * Area.Width / Width + Area.Min;
}
