using Client.UI.Kit;
using Engine;
using Engine.Inputs;
using Engine.Objects;

namespace Client.Diagnostics.Overlays;

/// <summary>Tries out the floating texts below its object: the Space key feeds those of the older kit.</summary>
sealed class HudTestController : Behaviour
{
    const string Sample = "-233";

    readonly List<KitHudText> hud_text_list = [];

    protected override void FirstStep() => SceneObject.GetAllBelow(hud_text_list);

    protected override void Step()
    {
        if (Input.KeyDown(Key.Space))
            foreach (var hud in hud_text_list) hud.Add(Sample, Color.White, stay: 0);
    }
}
