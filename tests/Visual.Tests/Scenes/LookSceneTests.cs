/*
 * Checks the look sample at two levels, then measures the allocation of frames with its effects
 * running, and at last checks the figures alone in two rows. The order matters: the pictures need
 * a clock scale of 0 and the measurement a running clock. What is switched on for the measurement
 * is therefore undone before the clock stops again and LineUp rearranges the scene.
 */
using System.Numerics;
using Client.Presentation;
using Client.Presentation.Rendering;
using Engine.Frames;
using Engine.Scenes;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class LookSceneTests() : Drawn(800, 450)
{
    [Fact]
    public void The_river_bank_shows_at_both_levels_and_its_frames_allocate_nothing()
    {
        StartSampleServer("look");
        Clock.Scale = 0;                // the pictures mustn't depend on how long the download takes
        Sample.Open("look");
        var show = Scene.Find("Game")!.Get<LookShow>()!;
        PlayUntil(() => show.IsReady);
        show.Backdrop.Find("figures")!.SceneObject.Active = false;
        foreach (var (level, name) in new[] { (0, "look-low"), (2, "look-high") })
        {
            show.SetLevel(level);
            Frame();
            Check(name);
        }

        Clock.Scale = 1;
        show.Stage.Camera.PostProcessing = true;
        // The fade lasts far longer than the eight steps of 0.25 below, so it is still running
        // when the measurement begins.
        show.Stage.Camera.SceneObject.Add<ScreenFadeController>().duration = 100;
        show.Choose(show.Stage.Figures[3]);
        show.Effects.ToggleSkill(show.Stage.Figures[3]);
        PostProcessingManager.OpenRadialGrab = true;
        Frames(8, 0.25);
        // The least, since a message from the server may arrive in any frame.
        Assert.Equal(0, LeastAllocation(static () => Frame(0.25)));

        show.Stage.Camera.PostProcessing = false;
        PostProcessingManager.OpenRadialGrab = false;
        show.Stage.Camera.Get<ScreenFadeController>()!.DestroyNow();
        // The second toggle for the same figure takes back the first.
        show.Effects.ToggleSkill(show.Stage.Figures[3]);
        show.Effects.Sparks.Clear();
        show.Choose(null);
        Frames(4, 0.25);
        Clock.Scale = 0;
        LineUp(show);
        Check("cast");
    }

    /// <summary>Leaves only the figures, in two rows before an orthographic camera.</summary>
    static void LineUp(LookShow show)
    {
        var stage = show.Stage;
        var camera = show.Stage.Camera;
        show.Backdrop.SceneObject.Active = false;
        stage.SceneObject.Active = false;
        PostProcessingManager.OpenPlannrShadow = false;
        foreach (var (i, figure) in stage.Figures.Index())
        {
            var model = figure.Models[0];
            var isRaider = i is >= 5 and <= 10;
            // Figures 5 to 10 form the lower row, from x = -5.9 to 3.85. The others form the upper
            // one, and subtracting 6 closes the gap that those six leave: figure 4 stands at 0.1
            // and figure 11, as place 5, at 1.65.
            var place = i < 5 ? i : i - 6;
            var x = isRaider ? (i - 5) * 1.95f - 5.9f : place * 1.55f - 6.1f;
            // A model under a parent that is switched off wouldn't be drawn, so it leaves its
            // parent first.
            model.SetParent(null, keepWorld: false);
            model.Position = figure.Name == "chief" ? new Vector3(5.4f, -3, 0) : new Vector3(x, isRaider ? -3 : 1.3f, 0);
            model.Euler = new Vector3(0, 190, 0);
            figure.Animator!.Advance(0);
        }
        camera.Orthographic = true;
        camera.Size = 4;
        camera.Transform.Position = new Vector3(0, 0, -15);
        camera.Transform.Euler = Vector3.Zero;
    }
}
