using System.Numerics;
using Client.UI.Kit;
using Engine.Objects;
using Engine.Rays;

namespace Client.UI.Framework.Handlers;

/// <summary>
/// Serves several irregular buttons of the older kit that share one picture. It passes each touch on to the parents of the
/// outlines that contain it.
/// </summary>
sealed class OnClickPolyHandle : Behaviour
{
    /// <summary>Only on the object of this name do the buttons have icons that darken.</summary>
    const string TintedName = "totem_inlay_bg";

    [Setting] public PolygonArea[] pc2ds = [];

    readonly Dictionary<PolygonArea, KitButtonColor[]> buttons = [];

    /// <summary>The button that is pressed.</summary>
    Transform? effect_trans;

    public void OnPress(bool isPressed)
    {
        if (isPressed) Press();
        else Release();
    }

    public void OnClick()
    {
        foreach (var area in pc2ds) TouchedButton(area)?.SceneObject.Send("OnClick");
    }

    protected override void Awake()
    {
        if (Name != TintedName) return;
        foreach (var area in pc2ds)
        {
            Transform?[] icons = [area.Transform.Parent?.Find("pos_icon"), area.Transform.Parent?.Find("quality_icon")];
            buttons[area] = [.. icons.OfType<Transform>().Select(static icon => icon.SceneObject.GetOrAdd<KitButtonColor>())];
        }
    }

    static Transform? TouchedButton(PolygonArea? area) =>
        area != null && area.Contains(InputCamera.lastWorldPosition.AsVector2()) ? area.Transform.Parent : null;

    void Press()
    {
        foreach (var area in pc2ds)
        {
            if (TouchedButton(area) is not { } button) continue;
            button.SceneObject.Send("OnPress", true);
            effect_trans = button;
            foreach (var tint in buttons.GetValueOrDefault(area, [])) tint.OnPress(true);
        }
    }

    void Release()
    {
        foreach (var tints in buttons.Values)
            foreach (var tint in tints) tint.OnPress(false);
        if (effect_trans != null) effect_trans.SceneObject.Send("OnPress", false);
        effect_trans = null;
    }
}
