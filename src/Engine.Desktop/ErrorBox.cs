using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The system's message box, which needs no window. Without a screen there is none.</summary>
public static unsafe partial class ErrorBox
{
    const int MostLines = 12;

    /// <summary>
    /// Waits until the box is closed. Of a long text it has the first lines, and breaks long ones, since the box grows with them until it
    /// lies outside the screen.
    /// </summary>
    public static void Show(string title, string text)
    {
        if (WouldCrash()) return;
        var lines = LongLineStart().Replace(text, "$0\n").Split('\n');
        if (lines.Length > MostLines) lines = [.. lines.Take(MostLines), "..."];
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, string.Join('\n', lines), null);
    }

    /// <summary>On X11, SDL's box calls a library that may be missing.</summary>
    static bool WouldCrash() => OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libX11.so.6", out _) && !NativeLibrary.TryLoad("libXrandr.so.2", out _);

    /// <summary>As much of a line as fits if there is more of it: up to a space or, in a long path, a hundred characters.</summary>
    [GeneratedRegex("(?=.{101})(?:.{50,99} |.{100})")]
    private static partial Regex LongLineStart();
}
