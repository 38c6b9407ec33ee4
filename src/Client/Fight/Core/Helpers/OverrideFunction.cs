using System.Numerics;
using Engine;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Hides objects by scaling them to zero. They stay active, so their routines and animations go on.</summary>
static class OverrideFunction
{
    public static void SetActiveNew(this SceneObject target, bool show)
    {
        if (show && !target.Active) target.Active = true;
        var scale = show ? Vector3.One : Vector3.Zero;
        if (!Maths.Same(target.Transform.LocalScale, scale)) target.Transform.LocalScale = scale;
    }

    public static void SetActiveNew(this Component? component, bool show)
    {
        if (component != null) component.SceneObject.SetActiveNew(show);
    }

    public static bool ActiveSelfNew(this SceneObject target) => target.Transform.LocalScale.Y > 0.9f;

    /// <summary>Does nothing: the fight game never ends the program this way.</summary>
    public static void AppQuit() { }
}
