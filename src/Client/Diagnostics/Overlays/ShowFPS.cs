using Engine;
using Engine.Objects;
using Engine.UI.Immediate;

namespace Client.Diagnostics.Overlays;

/// <summary>Shows the frame rate and its target.</summary>
sealed class ShowFPS : Behaviour
{
    static readonly GuiStyle style_FPS = new(new Color(1, 0, 0), 55);
    static ShowFPS? instance;

    FrameRateMeter _meter;
    float chapter_FPS;

    /// <summary>The seconds over which the frame rate is averaged.</summary>
    [Setting] public float f_UpdateInterval { get; set; } = 0.5f;

    /// <summary>In MB. It isn't drawn.</summary>
    public float curMemUsed { get; private set; }

    /// <summary>The component that started last, if any.</summary>
    public static ShowFPS? GetInstance() => instance;

    public void SetChapterFPS(float fps) => chapter_FPS = fps;

    public void SetCurMem(float memMB) => curMemUsed = memMB;

    protected override void FirstStep()
    {
        instance = this;
        _meter = new FrameRateMeter();
    }

    protected override void Step() => _meter.Count(f_UpdateInterval);

    protected override void OnGui()
    {
        Gui.Label(new Rect(0, 50, 300, 300), FormattableString.Invariant($"FPS:{_meter.Rate:f2} T:{Host.Window.FrameRate}"), style_FPS);
        Gui.Label(new Rect(0, 100, 300, 300), FormattableString.Invariant($"C_Resoultion:{chapter_FPS:f2}"), style_FPS);
    }
}
