/*
 * Draws a scene limited to a width of 160 into a window with four samples; the oversized red
 * square must be the only colour, so an unfilled edge would fail.
 */
using System.Numerics;
using Engine;
using Engine.Drawing;
using Xunit;

namespace Visual.Tests;

public sealed class SmoothedWindowTests() : Drawn(samples: 4)
{
    [Fact]
    public void A_scene_that_is_drawn_smaller_fills_a_window_that_has_samples()
    {
        Graphics.Pipeline.UseMaxResolution = true;
        Graphics.Pipeline.MaxWidth = 160;
        Shapes.Camera();
        Shapes.Square(Vector3.Zero, new Color(1, 0, 0), 4);
        Assert.Equal([new Color32(255, 0, 0)], Screenshot.Take().Pixels.ToArray().Distinct());
    }
}
