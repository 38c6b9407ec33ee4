using Client.Fight.UI.Numbers;
using Client.UI.Kit;
using Engine;
using Engine.Inputs;
using Engine.Objects;

namespace Client.Diagnostics.Overlays;

/// <summary>
/// Tries out the floating texts below its object: the Space key feeds those of the older kit, and R the battle's numbers.
/// </summary>
sealed class HudTestController : Behaviour
{
    const string Sample = "-233";

    readonly List<KitHudText> hud_text_list = [];
    readonly List<HUDTextRpgBattle> hud_rpg_text_list = [];

    protected override void FirstStep()
    {
        SceneObject.GetAllBelow(hud_text_list);
        SceneObject.GetAllBelow(hud_rpg_text_list);
    }

    protected override void Step()
    {
        if (Input.KeyDown(Key.Space))
            foreach (var hud in hud_text_list) hud.Add(Sample, Color.White, stay: 0);
        if (Input.KeyDown(Key.R))
            foreach (var hud in hud_rpg_text_list)
                hud.Add(" ", Sample, Color.White, stayDuration: 0, hudLayer: 2, static entry => entry.LocalPosition = default,
                    is_left: true, delete_callback: null, is_in_dictionary: 0);
    }
}
