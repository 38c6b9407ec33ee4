using System.Collections;
using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Devices;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace Samples;

/// <summary>Without a window, does what a person would do there, prints who received what, and ends the program.</summary>
sealed class Hand : Behaviour
{
    /// <summary>"tap PATH", "drag PATH X Y" in pixels, "type TEXT".</summary>
    [Setting] public List<string> Steps { get; set; } = [];

    protected override void OnEnable()
    {
        if (Host.Window is not NoWindow) return;
        UIEvents.Handled += Tell;
        StartRoutine(Work());
    }

    protected override void OnDisable() => UIEvents.Handled -= Tell;

    static void Tell(SceneObject item, Type kind) =>
        Console.WriteLine(FormattableString.Invariant($"{Clock.Time:0.00} {item.Path}: {kind.Name[1..].Replace("Handler", "")}"));

    IEnumerator Work()
    {
        yield return null;
        foreach (var step in Steps)
        {
            var words = step.Split(' ', 2);
            Console.WriteLine(step);
            if (words[0] == "type") Input.Post(InputEvent.Typed(words[1]));
            else
            {
                var path = words[0] == "drag" ? string.Join(' ', words[1].Split(' ')[..^2]) : words[1];
                var way = words[0] == "drag" ? new Vector2(Number(words[1].Split(' ')[^2]), Number(words[1].Split(' ')[^1])) : Vector2.Zero;
                yield return Drag(Scene.Find(path)?.Transform ?? throw new ArgumentException($"There is no object '{path}'"), way);
            }
            yield return Wait.RealSeconds(0.5);
        }
        Sample.End();
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Presses the left button on the middle of a rectangle, moves it that many pixels and lets go. Without a way, that is a click.
    /// </summary>
    public static IEnumerator Drag(Transform target, Vector2 way)
    {
        var rect = (RectTransform)target;
        var at = Engine.UI.Canvas.Above(rect)!.Root.Camera!.WorldToScreen(rect.ToWorld(new Vector3(rect.Rect.Center, 0)));
        return Drag(at.AsVector2(), way);
    }

    /// <summary>The same from a point of the screen.</summary>
    public static IEnumerator Drag(Vector2 at, Vector2 way)
    {
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, at.X, at.Y));
        yield return null;
        for (var i = 1; i <= 5 && way != Vector2.Zero; i++)
        {
            Input.Post(InputEvent.Mouse(InputKind.Move, at.X + way.X * i / 5, at.Y + way.Y * i / 5));
            yield return null;
        }
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, at.X + way.X, at.Y + way.Y));
    }
}
