using System.Collections;
using System.Numerics;
using Engine;
using Engine.Animating;
using Engine.Devices;
using Engine.Drawing;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;

namespace Samples;

/// <summary>Without a window: clicks the figure, tells what it does, and ends the program once it walks again.</summary>
sealed class Visitor : Behaviour
{
    [Setting] public Animator? Figure { get; set; }

    protected override void FirstStep()
    {
        if (Host.Window is NoWindow && Figure != null && Camera.Main != null) StartRoutine(Visit(Figure, Camera.Main));
    }

    static IEnumerator Visit(Animator figure, Camera camera)
    {
        yield return Wait.Seconds(2);
        var place = camera.WorldToScreen(figure.Transform.Position + Vector3.UnitY);
        Console.WriteLine($"{Clock.Time:0.00} The figure does: {figure.Current().Name}. A click at {place.X:0}, {place.Y:0}");
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, place.X, place.Y));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, place.X, place.Y));
        foreach (var state in new[] { "wave", "walk" })
        {
            yield return Wait.Until(() => figure.Current().Name == state);
            Console.WriteLine($"{Clock.Time:0.00} The figure does: {state}");
        }
        Sample.End();
    }
}
