/*
 * Checks by picture that a click on the walking figure makes it wave, and by the animator's state
 * that it walks again afterwards.
 */
using System.Numerics;
using Engine.Animating;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Scenes;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class DrawingSceneTests() : Drawn(1334, 750)
{
    [Fact]
    public void The_figure_waves_when_it_is_clicked_and_then_walks_on()
    {
        Sample.Open("drawing");
        Frames(60);
        Check("drawing");

        var walker = Scene.Find("walker")!;
        // Aims one unit above the figure's origin, at its body and not at the ground between its
        // feet.
        var place = Camera.Main!.WorldToScreen(walker.Transform.Position + Vector3.UnitY);
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, place.X, place.Y));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, place.X, place.Y));
        Frames(60);
        Check("drawing-clicked");
        // By now 150 frames have passed since the click, enough for the wave to end.
        Frames(90);
        Assert.Equal("walk", walker.Get<Animator>()!.Current().Name);
    }
}
