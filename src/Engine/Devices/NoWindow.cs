using Engine.Frames;
using Engine.Inputs;

namespace Engine.Devices;

/// <summary>The window of headless runs. Present doesn't wait between frames unless the clock follows real time.</summary>
public sealed class NoWindow(int width = 1334, int height = 750) : IWindow
{
    readonly ManualResetEventSlim _pause = new();          // never signalled; used only to sleep

    public string Title { get; set; } = "";
    public int Width => width;
    public int Height => height;
    public float PixelDensity => 1;
    public bool Minimised { get; set; }
    public bool Focused { get; set; } = true;
    public bool CloseRequested { get; set; }
    public string Clipboard { get; set; } = "";
    public string Language { get; init; } = "";
    public Battery Battery => Battery.Unknown;
    public int RefreshRate => 0;
    public int FrameRate { get; set; } = 60;

    /// <summary>The area passed to StartTextInput, or null while text input is off.</summary>
    public Rect? TextArea { get; private set; }

    public void Poll() { }
    public void StartTextInput(Rect area) => TextArea = area;
    public void StopTextInput() => TextArea = null;
    public string LetterAt(Key place) => place.ToString();
    public bool OpenAddress(string address) => false;

    public void Present()
    {
        if (!Clock.IsManual && FrameRate > 0) _pause.Wait(TimeSpan.FromSeconds(1.0 / FrameRate));
    }

    public void Dispose() => _pause.Dispose();
}
