using Engine.Drawing;
using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>
/// Copies five numbers onto a material in every frame. Animation clips can move settings, but can't reach a material's values.
/// </summary>
sealed class ZorvUIAnimationProp : Behaviour
{
    [Setting] public Material? material;
    [Setting] public string prop01Name = "", prop02Name = "", prop03Name = "", prop04Name = "", prop05Name = "";
    [Setting] public float prop01Value, prop02Value, prop03Value, prop04Value, prop05Value;

    protected override void Step()
    {
        Copy(prop01Name, prop01Value);
        Copy(prop02Name, prop02Value);
        Copy(prop03Name, prop03Value);
        Copy(prop04Name, prop04Value);
        Copy(prop05Name, prop05Value);
    }

    void Copy(string name, float value)
    {
        if (material != null && !string.IsNullOrEmpty(name)) material.Values.SetFloat(name, value);
    }
}
