using Client.Common;
using Engine;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.Rays;

namespace Samples;

/// <summary>Lights up what lies under the mouse, and tells it of clicks.</summary>
sealed class Pointer : Behaviour
{
    static readonly Color s_lit = new(1.6f, 1.6f, 1.3f);

    SceneObject? _under;

    protected override void Step()
    {
        var found = Camera.Main is { } camera && RayCast.First(camera.ScreenRay(Input.Pointer), out var hit)
            ? hit.Collider?.SceneObject
            : null;
        if (found != _under)
        {
            Tint(_under, Color.White);
            _under = found;
            Tint(found, s_lit);
        }
        if (Input.ButtonDown(0)) found?.Send("OnClick");
    }

    /// <summary>Each renderer has a material of its own from then on, so that nothing else lights up with it.</summary>
    static void Tint(SceneObject? item, Color color)
    {
        foreach (var renderer in new Each<Renderer>(item.OrNull()?.Transform, Reach.Active))
            renderer.Material.Values.SetColor("_Color", color);
    }
}
