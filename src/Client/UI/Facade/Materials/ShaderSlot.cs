using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Facade;

/// <summary>The values that one place has for one material slot.</summary>
/// <param name="Owner">The object with which a tween of these values ends.</param>
/// <param name="Material">The material that the slot is drawn with.</param>
readonly record struct ShaderSlot(EngineObject Owner, ValueSet Values, Material Material)
{
    public ShaderSlot(Material material) : this(material, material.Values, material) { }

    /// <summary>Null if the renderer is missing or has no such slot.</summary>
    public static ShaderSlot? Of(Renderer? renderer, ShaderPlace place, int slot = 0)
    {
        if (renderer?.SharedMaterialAt(slot) is not { } shared) return null;
        return place switch
        {
            ShaderPlace.Own when renderer.MaterialAt(slot) is { } own => new ShaderSlot(renderer, own.Values, own),
            ShaderPlace.Shared => new ShaderSlot(shared),
            ShaderPlace.Block => new ShaderSlot(renderer, renderer.Properties, shared),
            _ => new ShaderSlot(renderer, renderer.PropertiesAt(slot), shared),
        };
    }

    /// <summary>The value that is drawn with: this place's, else the material's.</summary>
    public ShaderValue Get(ValueId name) => Values.TryGet(name, out var value) ? value : Material.Get(name);

    /// <summary>
    /// Sets the value at once for a duration of 0, and then returns null. Otherwise it starts a free tween, which writes only this value.
    /// </summary>
    /// <param name="startsAtZero">Whether a value that this place lacks starts at 0, not at the material's.</param>
    public TweenHandle? SetOrTween(ValueId name, float end, float duration, bool startsAtZero = false)
    {
        if (duration == 0)
        {
            Values.SetFloat(name, end);
            return null;
        }
        var slot = this;
        return Tween.To(Start, value => slot.Values.SetFloat(name, value), end, duration).SetOwner(Owner);

        float Start() => startsAtZero && !slot.Values.TryGet(name, out _) ? 0 : slot.Get(name).Float;
    }
}
