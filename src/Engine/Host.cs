using System.Reflection;
using Engine.Content;
using Engine.Devices;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Drawing.Pipeline;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.Sounds;
using Engine.Tweens;
using Engine.UI.Immediate;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Engine;

/// <summary>The running program: start, frames, end. Main thread only.</summary>
public static class Host
{
    static bool s_minimised, s_focused;
    static int s_thread;

    public const string Identifier = "quillarbet2";

    public static string Version { get; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "1.0.0";

    public static bool IsRunning { get; private set; }

    /// <summary>Whether the caller is on the thread that runs the frames. From any thread.</summary>
    public static bool IsMainThread => Environment.CurrentManagedThreadId == s_thread;

    public static IWindow Window { get; private set; } = new NoWindow();

    /// <summary>True from the OnQuit callbacks onwards. Lazily created objects must no longer be created then.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether Quit has been called. The code that runs the frame loop checks it.</summary>
    public static bool QuitRequested { get; private set; }

    /// <summary>The process exit code: 0 for success, 1 for failure, 2 for invalid options.</summary>
    public static int ExitCode { get; private set; }

    public static void Start(HostOptions options)
    {
        if (IsRunning) throw new InvalidOperationException("The program runs already: stop it first");
        s_thread = Environment.CurrentManagedThreadId;
        Folders.Set(options.ContentFolder, options.DataFolder);
        IsQuitting = false;
        QuitRequested = false;
        ExitCode = 0;
        Clock.Reset(options.ManualClock);
        Window = options.Window;
        s_minimised = false;
        s_focused = true;
        var (width, height) = options.Layout ?? (Window.Width, Window.Height);
        Screen.Start(width, height);
        Graphics.Gpu = options.Gpu;
        Graphics.Pipeline = new PipelineSettings();
        Globals.Values.Clear();
        Surroundings.Reset();
        Input.Reset();
        SoundPass.Start(options.Sound);
        Preferences.Load();
        DeviceFacts.Language = options.Language ?? Languages.NameOf(Window.Language);
        DeviceFacts.Region = Languages.RegionOf(Window.Language);
        IsRunning = true;
    }

    public static void RunFrame() => FrameLoop.RunFrame();

    /// <summary>Polls the window once a frame: reads input, and notifies components of minimise and focus changes.</summary>
    internal static void ReadWindow()
    {
        Window.Poll();
        Screen.Fit(Window.Width, Window.Height);
        Input.Update(Clock.RealTime);
        if (Window.CloseRequested) Quit();
        if (s_minimised != Window.Minimised)
        {
            s_minimised = Window.Minimised;
            Notify(static b => b.OnPause(s_minimised), "OnPause");
        }
        if (s_focused != Window.Focused)
        {
            s_focused = Window.Focused;
            Notify(static b => b.OnFocus(s_focused), "OnFocus");
        }
    }

    /// <summary>Ends the program after the current frame. Once a call has told a failure, later ones don't change the exit code.</summary>
    public static void Quit(int exitCode = 0)
    {
        QuitRequested = true;
        if (ExitCode == 0) ExitCode = exitCode;
    }

    /// <summary>Calls OnQuit on the components, then disables and destroys them.</summary>
    public static void Stop()
    {
        if (!IsRunning) return;
        IsQuitting = true;
        Notify(static b => b.OnQuit(), "OnQuit");
        Scene.Clear(survivorsToo: true);
        AssetLoader.Clear();
        AssetBundle.UnloadAll();
        Resources.Clear();
        GlyphWarmer.Clear();
        Graveyard.Empty();
        SoundPass.Stop();
        StepLists.Clear();
        TweenRunner.Clear();
        PointerPass.Clear();
        Gui.Clear();
        RoutineRunner.Clear();
        DelayedCalls.Clear();
        RenderTexture.EmptyPool();
        SpriteAtlas.Forget();
        Preferences.Save();
        Folders.Reset();
        Log.ForgetRepeats();
        IsRunning = false;
    }

    /// <summary>Calls all active components.</summary>
    static void Notify(Action<Behaviour> notice, string name)
    {
        using var all = PooledList<Behaviour>.Rent();
        Scene.GetAll(all.Items);
        foreach (var item in all.Items)
        {
            if (item.IsDestroyed) continue;
            try
            {
                notice(item);
            }
            catch (Exception e)
            {
                item.LogFailure(name, e);
            }
        }
    }
}
