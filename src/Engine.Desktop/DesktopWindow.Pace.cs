using Engine.Frames;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>How many pictures a second the window shows.</summary>
unsafe partial class DesktopWindow
{
    FramePace _pace;
    delegate* unmanaged<void> _flush;

    public int FrameRate
    {
        get;
        set
        {
            if (value == 0 != (field == 0)) SDL_GL_SetSwapInterval(value == 0 ? 0 : 1);
            field = value;
        }
    } = 60;

    public int RefreshRate => (int)MathF.Round(ExactRefreshRate);

    /// <summary>That of the screen with most of the window; 0 if unknown.</summary>
    float ExactRefreshRate =>
        SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(_window)) is var mode && mode != null ? mode->refresh_rate : 0;

    /// <summary>In seconds.</summary>
    static double Now => SDL_GetTicksNS() / 1e9;

    public void Present()
    {
        if (FrameRate <= 0 || Clock.IsManual)
        {
            SDL_GL_SwapWindow(_window);
            return;
        }
        _pace.Suit(ExactRefreshRate, FrameRate);
        _flush();               // the graphics card draws while the program waits
        // A driver could also keep each picture for several refreshes. But many would let more pictures wait, so that the game answers
        // late. And one that follows a slower screen than the window's would show half as many.
        WaitUntil(_pace.Earliest);
        SDL_GL_SwapWindow(_window);
        WaitUntil(_pace.Show(Now));
    }

    static void WaitUntil(double time)
    {
        var seconds = time - Now;
        if (seconds > 0) SDL_DelayPrecise((ulong)(seconds * 1e9));
    }
}
