using Engine;
using Engine.Desktop;
using Engine.Devices;
using Engine.Drawing;
using Testing;
using Xunit;

namespace Visual.Tests;

/// <summary>Base of tests that draw in a real, hidden window, on a manual clock.</summary>
public abstract class Drawn(int width = 320, int height = 240) : Headless
{
    /// <summary>Windows are slow to open, so all tests of one size share one.</summary>
    static readonly Dictionary<(int, int), (DesktopWindow Window, GlGpu Gpu)> s_windows = [];

    DesktopWindow? _window;

    protected override HostOptions Options
    {
        get
        {
            if (!s_windows.TryGetValue((width, height), out var shared))
            {
                var window = new DesktopWindow("Visual tests", width, height, hidden: true);
                s_windows[(width, height)] = shared = (window, new GlGpu());
            }
            _window = shared.Window;
            _window.UseContext(true);                   // each test may run on another thread
            return base.Options with { Window = _window, Gpu = shared.Gpu };
        }
    }

    /// <summary>Compares the screen with the reference picture of this name.</summary>
    protected static void Check(string name)
    {
        Assert.Equal((Host.Window.Width, Host.Window.Height), (Screen.Width, Screen.Height));
        Pictures.Check(name, Screenshot.Take());
    }

    public override void Dispose()
    {
        base.Dispose();
        _window?.UseContext(false);
        GC.SuppressFinalize(this);
    }
}
