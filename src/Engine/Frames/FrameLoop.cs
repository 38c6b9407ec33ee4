/*
 * Runs one frame by calling a table of named steps from top to bottom. The steps share no
 * arguments; they pass data on through the state of their own classes, so the order of the table
 * is what connects them. Clock comes first because later steps read its times, and the picture is
 * shown after everything has been drawn.
 */
using Engine.Animating.Timelines;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Objects;
using Engine.Routines;
using Engine.Sounds;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Immediate;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Engine.Frames;

/// <summary>What happens in a frame, in this order.</summary>
static class FrameLoop
{
    /// <summary>
    /// A behaviour's fixed steps come before its frame steps here, so a new one gets FirstStep in
    /// "frame steps" before it takes part in any fixed step.
    /// </summary>
    static readonly (string Name, Action Run)[] s_steps =
    [
        ("clock", Clock.BeginFrame),
        ("shakes taken back", ShakeTweens.TakeBack),
        ("window and input", Host.ReadWindow),
        ("assets", AssetLoader.Run),
        ("atlases", SpriteAtlas.AskAgain),
        ("glyphs", GlyphWarmer.Run),
        ("fixed steps", StepLists.RunFixedSteps),
        ("pointers", PointerPass.Run),
        ("tweens", TweenRunner.Run),
        ("frame steps", StepLists.RunFrameSteps),
        ("delayed calls", DelayedCalls.Run),
        ("routines", RoutineRunner.Resume),
        ("animators and particles", StepLists.RunAnimations),
        ("timelines", TimelinePlayer.StepAll),
        ("late steps", StepLists.RunLateSteps),
        ("late tweens", TweenRunner.RunLate),
        ("immediate GUI", Gui.Run),
        ("canvases", CanvasPass.Run),
        ("cameras", CameraPass.Run),
        ("immediate GUI drawn", GuiPicture.Paint),
        ("end-of-frame waits", RoutineRunner.EndFrame),
        ("destruction", Graveyard.Empty),
        ("sound", SoundPass.Run),
        ("preferences", Preferences.SaveWhenDue),
        ("picture shown", static () => Host.Window.Present()),
    ];

    public static void RunFrame()
    {
        foreach (var (name, run) in s_steps)
        {
            // Each step has its own try, so a failure is logged under the step's name and the rest
            // of the frame still runs.
            try
            {
                run();
            }
            catch (Exception e)
            {
                Log.Error("frame", $"The frame's step '{name}' failed", e);
            }
        }
    }
}
