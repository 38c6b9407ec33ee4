using Engine;
using Engine.Animating;
using Engine.Desktop;
using Engine.Devices;
using Engine.Drawing;
using Engine.Particles;
using Engine.Scenes;
using SDL;
using Testing;
using Xunit;

namespace Visual.Tests;

/// <summary>Base of tests that draw in a real, hidden window, on a manual clock.</summary>
/// <param name="samples">Samples per pixel of the window itself, as a driver gives them that is set to smooth all edges.</param>
public abstract class Drawn(int width = 320, int height = 240, int samples = 0) : Headless
{
    /// <summary>Windows are slow to open, so all tests of one kind share one.</summary>
    static readonly Dictionary<(int, int, int), (DesktopWindow Window, GlGpu Gpu)> s_windows = [];

    DesktopWindow? _window;

    protected override HostOptions Options
    {
        get
        {
            Assert.SkipWhen(OperatingSystem.IsMacOS(), "On a Mac, only the main thread may open windows, and tests run on others");
            if (!s_windows.TryGetValue((width, height, samples), out var shared))
            {
                SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);           // or the window would do so, and forget the samples
                SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLEBUFFERS, Math.Min(samples, 1));
                SDL3.SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, samples);
                var window = new DesktopWindow("Visual tests", width, height, hidden: true);
                shared = (window, new GlGpu());
                s_windows[(width, height, samples)] = shared;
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

    /// <summary>
    /// Lets typing and gliding end. The time of the picture depends on how long the loading took, so all else that moves gets a fixed pose.
    /// </summary>
    protected static void CheckStill(string name)
    {
        Frames(12, 0.3);
        var animators = new List<Animator>();
        var emitters = new List<ParticleEmitter>();
        Scene.GetAll(animators);
        Scene.GetAll(emitters);
        foreach (var animator in animators.Where(animator => animator.IsOn))
            animator.Play(animator.HasState("Idle") ? "Idle" : animator.Current().Name, 0, 0.6f);
        foreach (var emitter in emitters) emitter.SceneObject.Active = false;
        Camera.Drawing += StopShaderTime;
        try
        {
            Frame(0);
            Check(name);
        }
        finally
        {
            Camera.Drawing -= StopShaderTime;
        }

        static void StopShaderTime(Camera camera) => Globals.Values.SetVector("_Time", default);
    }

    public override void Dispose()
    {
        base.Dispose();
        _window?.UseContext(false);
        GC.SuppressFinalize(this);
    }
}
