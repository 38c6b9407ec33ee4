using System.Numerics;
using Client.Diagnostics;
using Engine;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Meshes;

namespace Client.Tools.Editors.Previews;

/// <summary>A behaviour to try things out with: Enter fades a picture, and A moves an object.</summary>
sealed class MyTest : Behaviour
{
    [Setting] public Image image { get; set; } = null!;
    [Setting] public SceneObject go { get; set; } = null!;

    /// <summary>Along the object's own x and z, in units a second.</summary>
    [Setting] public Vector2 Speed { get; set; }

    /// <summary>A joystick's callback.</summary>
    public void MyTestExecutedFun(Vector2 axes) => Debuger.LogRoutineError(FormattableString.Invariant($"{axes.X}  {axes.Y}"));

    protected override void FirstStep() => go.Transform.LocalRotation *= Maths.FromEuler(new Vector3(0, 5, 0));

    protected override void Step()
    {
        if (Input.KeyDown(Key.Enter)) Tween.Of(image, static g => g.Color.A, static (g, alpha) => g.Color = g.Color.WithAlpha(alpha), 0, 2);
        if (Input.KeyHeld(Key.A))
            go.Transform.Position += go.Transform.DirectionToWorld(new Vector3(Speed.X, 0, Speed.Y)) * (float)Clock.Delta;
    }
}
