/*
 * Finds its target by name and turns towards it by a limited angle in each step. The found object
 * is kept between steps, and a failed search is logged once until the target has been found again.
 */
using System.Numerics;
using Client.Diagnostics;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Scenes;

namespace Client.Tools.Editors.Previews;

/// <summary>Turns its object towards a target.</summary>
sealed class GunLook : Behaviour
{
    SceneObject? mubiaoobj;
    bool _isMissing;

    /// <summary>The target's name.</summary>
    [Setting] public string mubiao { get; set; } = "";

    /// <summary>In degrees a second.</summary>
    [Setting] public float speed { get; set; }

    protected override void Step()
    {
        // Searches again while there is no target, and when the setting or the object's own name
        // has changed.
        if (mubiaoobj == null || mubiaoobj.Name != mubiao) mubiaoobj = Scene.Find(mubiao);
        if (mubiaoobj == null && !_isMissing) Debuger.Log("目标没有找到");
        _isMissing = mubiaoobj == null;
        // The limit is an angle: speed 90 over 0.02 seconds allows 1.8 degrees, and speed 0 allows
        // no turn.
        if (mubiaoobj != null)
            Transform.Rotation = Maths.RotateTowards(Transform.Rotation,
                Maths.LookRotation(mubiaoobj.Transform.Position - Transform.Position, Vector3.UnitY), speed * (float)Clock.Delta);
    }
}
