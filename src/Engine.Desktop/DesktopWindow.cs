using System.Drawing;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Devices;
using Engine.Inputs;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>An operating-system window with an OpenGL context, which belongs to the thread that created it.</summary>
public sealed unsafe partial class DesktopWindow : IWindow
{
    /// <summary>The least window's size, as a part of the design's. Everything in it can still be hit.</summary>
    const float LeastPart = 0.4f;

    /// <summary>The size for which the game is designed. Null if the window was to have exactly its size.</summary>
    readonly WindowSize? _design;

    /// <summary>The size in which the window was to open. The system may have given it another.</summary>
    readonly WindowSize _askedSize;

    SDL_Window* _window;
    SDL_GLContextState* _context;
    bool _isOnWayland, _letsSleep;
    string _title;

    /// <summary>The size is in pixels. On a high-density display that is more than the window's size in system units.</summary>
    public DesktopWindow(string title, int width, int height, bool hidden = false)
    {
        StartSystem(title);
        _title = title;
        Size = new WindowSize(width, height);
        Create(hidden ? SDL_WindowFlags.SDL_WINDOW_HIDDEN : 0);
        if (PixelDensity != 1) SDL_SetWindowSize(_window, (int)(width / PixelDensity), (int)(height / PixelDensity));
        StartDrawing();
    }

    /// <summary>Opens a window as it was left, or else one that suits the screen and has the shape of the given size.</summary>
    public DesktopWindow(string title, int width, int height, WindowSize? last)
    {
        StartSystem(title);
        _title = title;
        var design = new WindowSize(width, height);
        _design = design;
        _askedSize = SizeOn(SDL_GetPrimaryDisplay(), last, design);
        Size = _askedSize;
        Create();
        SDL_SetWindowMinimumSize(_window, (int)(width * LeastPart), (int)(height * LeastPart));
        // Not earlier: setting the least size of a maximised window resizes it, and Wayland ends the program for that.
        if (Size.IsMaximised) SDL_MaximizeWindow(_window);
        SDL_SyncWindow(_window);        // the system may take a moment to give the window its size, for which the game is laid out
        StartDrawing();
    }

    public string Title
    {
        get => _title;
        set
        {
            if (_title == value) return;
            _title = value;
            SDL_SetWindowTitle(_window, value);
        }
    }

    /// <summary>The path of a picture that the system shows for the window. One that can't be read changes nothing.</summary>
    public string Icon
    {
        init
        {
            using var picture = File.Exists(value) ? SKBitmap.Decode(value, new SKImageInfo(256, 256, SKColorType.Rgba8888)) : null;
            if (picture == null) return;
            var surface = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(),
                picture.RowBytes);
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }

    public int Width => PixelSize().Width;
    public int Height => PixelSize().Height;
    public float PixelDensity => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    /// <summary>
    /// Wayland doesn't tell this. It tells only whether any of the window can be seen, and newer desktops do so. The Mac tells both, but of
    /// a game that the player hides with Cmd+H only the second. If it were mistaken, the game would stand still, so a window with the focus
    /// counts as seen there. Windows and X11 never tell the second alone.
    /// </summary>
    public bool Minimised => _isOnWayland ? IsOutOfSight : Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED) || IsOutOfSight && !Focused;

    public bool Focused => Has(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);
    public bool CloseRequested { get; private set; }

    /// <summary>For the next start. A maximised window gives the size to which it can be restored, a minimised one what it had.</summary>
    public WindowSize Size { get; private set; }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public string Language => SystemLanguage;

    /// <summary>The code of the system's language, which can be read without a window; "" if the system reports none.</summary>
    public static string SystemLanguage
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            if (locales == null || locales.Count == 0) return "";
            var language = Marshalled(locales[0].language);
            var country = Marshalled(locales[0].country);
            return country == "" ? language : $"{language}-{country}";
        }
    }

    public Battery Battery
    {
        get
        {
            int percent;
            var status = SDL_GetPowerInfo(null, &percent) switch
            {
                SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryStatus.Charging,
                SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryStatus.Discharging,
                SDL_PowerState.SDL_POWERSTATE_CHARGED => percent < 100 ? BatteryStatus.NotCharging : BatteryStatus.Full,
                _ => BatteryStatus.Unknown,
            };
            return new Battery(percent < 0 ? Battery.Unknown.Percent : percent, status);
        }
    }

    public bool OpenAddress(string address) => AddressOpener.Open(address);

    /// <summary>
    /// Makes the window smaller if the system has put it on another screen than the primary one, and it is too large for that. Some
    /// systems choose the screen only after the first pictures. Others make the window smaller themselves, but leave it where it was to
    /// lie in its old size, with the title bar above the screen. A window that keeps its size also keeps its place.
    /// </summary>
    public void FitScreen()
    {
        var screen = SDL_GetDisplayForWindow(_window);
        if (_design is not { } design || screen == SDL_GetPrimaryDisplay()) return;
        NoteSize();
        var room = RoomOn(screen);
        int x, y;
        SDL_GetWindowPosition(_window, &x, &y);
        if (Size.IsMaximised || room.Contains(new Rectangle(x, y, Size.Width, Size.Height))) return;
        var fits = Size.Width <= room.Width && Size.Height <= room.Height;
        var wasMadeSmaller = Size.Width < _askedSize.Width || Size.Height < _askedSize.Height;
        if (fits && !wasMadeSmaller) return;
        var fitting = SizeOn(screen, Size with { Scale = 0 }, design);
        SDL_SetWindowSize(_window, fitting.Width, fitting.Height);
        SDL_SetWindowPosition(_window, room.X + (room.Width - fitting.Width) / 2, room.Y + (room.Height - fitting.Height) / 2);
        SDL_SyncWindow(_window);
    }

    /// <summary>Makes the OpenGL context current on the calling thread, or releases it.</summary>
    public void UseContext(bool use) => Check(SDL_GL_MakeCurrent(_window, use ? _context : null), "use OpenGL");

    public void Dispose()
    {
        if (_window == null) return;
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        _window = null;
        _context = null;
        SDL_Quit();
    }

    /// <summary>Gives the system the game's name. Its task bar and its volume control would show that of the program's file.</summary>
    static void StartSystem(string name)
    {
        SDL_SetAppMetadata(name, Host.Version, name);
        // SDL must not synthesise mouse events from touches or the reverse: the engine turns the left button into a touch itself.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        // A pen counts as a mouse, which can also hover. By default, SDL tells of each press as that of a finger, too.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // By default, SDL keeps to itself the click that brings the player back from another window.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "open the screen");
        MacWheel.CountNotches();
    }

    /// <summary>Creates the window in its restored size.</summary>
    void Create(SDL_WindowFlags flags = 0)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        flags |= SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        _isOnWayland = SDL_GetCurrentVideoDriver() == "wayland";
        _window = SDL_CreateWindow(_title, Size.Width, Size.Height, flags);
        Check(_window != null, "open a window");
    }

    WindowSize SizeOn(SDL_DisplayID screen, WindowSize? last, WindowSize design)
    {
        var room = RoomOn(screen);
        return WindowSize.ToOpen(last, design, (room.Width, room.Height), SDL_GetDisplayContentScale(screen));
    }

    /// <summary>Where the window's content can lie, so that its title bar and borders stay on the screen and beside the task bar.</summary>
    Rectangle RoomOn(SDL_DisplayID screen)
    {
        SDL_Rect room;                  // without the system's task bar
        Check(SDL_GetDisplayUsableBounds(screen, &room), "measure the screen");
        int top, left, bottom, right;           // 0 as long as there is no window
        SDL_GetWindowBordersSize(_window, &top, &left, &bottom, &right);
        return new Rectangle(room.x + left, room.y + top, room.w - left - right, room.h - top - bottom);
    }

    void StartDrawing()
    {
        _context = SDL_GL_CreateContext(_window);
        Check(_context != null, "start OpenGL 3.3, which the game needs. A newer driver of the graphics card may bring it");
        _flush = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFlush");
        SDL_GL_SetSwapInterval(1);
        SDL_StopTextInput(_window);
    }

    void NoteSize()
    {
        if (Minimised || Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN)) return;
        if (Has(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED))
        {
            Size = Size with { IsMaximised = true };
            return;
        }
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        Size = new WindowSize(width, height, Scale: SDL_GetDisplayContentScale(SDL_GetDisplayForWindow(_window)));
    }

    /// <summary>SDL keeps the computer awake, unless the player's settings forbid that. A minimised game lets it sleep.</summary>
    void LetSleep()
    {
        if (Minimised == _letsSleep || Minimised && SDL_ScreenSaverEnabled()) return;
        _letsSleep = Minimised;
        if (_letsSleep) SDL_EnableScreenSaver();
        else SDL_DisableScreenSaver();
    }

    bool IsOutOfSight => Has(SDL_WindowFlags.SDL_WINDOW_OCCLUDED);
    bool Has(SDL_WindowFlags flags) => (SDL_GetWindowFlags(_window) & flags) != 0;

    (int Width, int Height) PixelSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        return (width, height);
    }

    static string Marshalled(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    static void Check(bool worked, string what)
    {
        if (!worked) throw new InvalidOperationException($"Can't {what}: {SDL_GetError()}");
    }
}
