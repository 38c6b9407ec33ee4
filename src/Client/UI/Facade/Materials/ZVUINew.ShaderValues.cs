using System.Numerics;
using Client.Common;
using Client.Presentation;
using Client.UI.Framework.Older;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Skinning;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// Setting and tweening shader values. Each operation is a choice of renderers, a ShaderPlace and a value. A duration of 0 sets at once.
static partial class ZVUINew
{
    const int AllSlots = -1;

    static readonly ValueId s_tintColor = "_TintColor", s_gradientValue = "_GradientValue";

    public static void SetMaterialColor(Transform? trans, string property_name, string? color)
    {
        ShaderSlot.Of(Find<Renderer>(trans), ShaderPlace.Own)?.Values.SetColor(property_name, UiUtil.IntToColor(color));
        SetSpecifiedMaterialColor(trans, property_name, color, 0);
    }

    public static void SetSpecifiedMaterialColor(Transform? trans, string property_name, string? color, int materialIndex)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.Active))
            renderer.MaterialAt(materialIndex)?.Values.SetColor(property_name, UiUtil.IntToColor(color));
    }

    public static void SetImageMaterialColor(Transform? trans, string property_name, string? color)
    {
        foreach (var image in Each<Image>(trans, Reach.All)) OwnMaterialOf(image).Values.SetColor(property_name, UiUtil.IntToColor(color));
    }

    public static void SetImageMaterialFloat(Transform? trans, string propertyName, float value)
    {
        foreach (var image in Each<Image>(trans, Reach.All)) OwnMaterialOf(image).Values.SetFloat(propertyName, value);
    }

    /// <summary>Writes to the first image's material, for all who share it.</summary>
    public static void SetTextureMaterialFloat(Transform? trans, string property_name, float value)
    {
        if (FindBelow<Image>(trans) is { } image) MaterialOf(image).Values.SetFloat(property_name, value);
    }

    public static void SetMaterialFloat(Transform? trans, string propertyName, float value) =>
        FirstSlot(trans, ShaderPlace.Own)?.Values.SetFloat(propertyName, value);

    public static void SetMaterialInt(Transform? trans, string property_name, int value) =>
        FirstSlot(trans, ShaderPlace.Block)?.Values.SetFloat(property_name, value);

    public static void SetMaterialVector4(Transform? trans, string property_name, Vector4 v4) =>
        FirstSlot(trans, ShaderPlace.Own)?.Values.SetVector(property_name, v4);

    public static void SetAllMaterialFloat(Transform? trans, string property_name, float value)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.Active)) renderer.Properties.SetFloat(property_name, value);
    }

    /// <summary>Like SetAllMaterialFloat, for the renderers whose shader has the property.</summary>
    public static void SetMaterialPropertyBlockFloat(Transform? trans, string property_name, float value)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.Active))
            if (renderer.SharedMaterial!.Has(property_name)) renderer.Properties.SetFloat(property_name, value);
    }

    /// <summary>Switches a keyword in the renderers' own materials.</summary>
    public static void EnableMaterialProperty(Transform? trans, string property_name, bool enable)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.Active)) renderer.Material.Values.SetKeyword(property_name, enable);
    }

    public static void SetAllMaterialKeyWord(Transform? trans, string keyword, bool enabled) =>
        EnableMaterialProperty(trans, keyword, enabled);

    public static void SetAllMaterialvariant(Transform? trans, string property_name, bool isopen) =>
        EnableMaterialProperty(trans, property_name, isopen);

    /// <summary>Switches a keyword in the shared material of each renderer's first slot.</summary>
    public static void EnableMaterialPropertyOrigin(Transform? trans, string property_name, bool enable)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.Active)) renderer.SharedMaterial!.Values.SetKeyword(property_name, enable);
    }

    public static void EnableAllMaterialPropertyOrigin(Transform? trans, string property_name, bool enable)
    {
        foreach (var renderer in Each<Renderer>(trans, Reach.Active))
            for (var slot = 0; slot < renderer.MaterialCount; slot++)
                renderer.SharedMaterialAt(slot)!.Values.SetKeyword(property_name, enable);
    }

    /// <summary>In the first renderer's block. A value that the block lacks starts at 0.</summary>
    public static TweenHandle? TweenMaterialFloat(Transform? trans, string property_name, float value, float duration) =>
        FirstSlot(trans, ShaderPlace.Block)?.SetOrTween(property_name, value, duration, startsAtZero: true);

    public static TweenHandle? TweenMaterialFloat_SharedMaterial(Transform? trans, string property_name, float value, float duration) =>
        FirstSlot(trans, ShaderPlace.Shared)?.SetOrTween(property_name, value, duration);

    /// <summary>In the block of every slot whose shader has the property.</summary>
    public static List<TweenHandle> TweenAllMaterialFloat(Transform? trans, string property_name, float value, float duration) =>
        TweenSlots(trans, ShaderPlace.SlotBlock, AllSlots, slot => slot.SetOrTween(property_name, value, duration),
            onlyWith: property_name);

    public static List<TweenHandle> TweenAllMaterialFloat_SharedMaterial(Transform? trans, string property_name, float value,
        float duration) =>
        TweenSlots(trans, ShaderPlace.Shared, AllSlots, slot => SetOrTweenBound(slot, property_name, value, duration));

    public static List<TweenHandle> TweenAllMaterialFloat_old(Transform? trans, string property_name, float value, float duration) =>
        TweenSlots(trans, ShaderPlace.Own, AllSlots, slot => SetOrTweenBound(slot, property_name, value, duration));

    public static List<TweenHandle> TweenAllMaterialFloatNew(Transform? trans, string property_name, float value, float duration,
        int ease = 0) =>
        TweenSlots(trans, ShaderPlace.Own, AllSlots, slot => slot.SetOrTween(property_name, value, duration)?.SetEase(ease));

    /// <summary>Tweens the blocks. With a duration of 0 it writes to the shared materials instead.</summary>
    public static List<TweenHandle> TweenAllMaterialPropertyFloat(Transform? trans, string property_name, float value, float duration) =>
        TweenSlots(trans, duration == 0 ? ShaderPlace.Shared : ShaderPlace.Block, 0,
            slot => slot.SetOrTween(property_name, value, duration, startsAtZero: true), onlyWith: property_name);

    public static TweenHandle? TweenImageMaterialFloat(Transform? trans, string propertyName, float value, float duration) =>
        Find<Image>(trans) is { } image ? SetOrTweenBound(new ShaderSlot(MaterialOf(image)), propertyName, value, duration) : null;

    /// <summary>Fades the main colour of the first renderer's own material.</summary>
    public static TweenHandle? TweenMaterialFade(Transform? trans, float value, float duration) =>
        FirstSlot(trans, ShaderPlace.Own) is { } slot ? Fade(slot, value, duration) : null;

    /// <summary>Fades one slot of every renderer, in place of any running tween of it. Returns the last fade.</summary>
    public static TweenHandle? TweenSpecifiedMaterialFade(Transform? trans, float value, float duration, int materialIndex) =>
        FadeSlot(trans, ShaderPlace.Own, materialIndex, value, duration);

    public static TweenHandle? TweenSpecifiedMaterialFade_SharedMaterial(Transform? trans, float value, float duration,
        int materialIndex) =>
        FadeSlot(trans, ShaderPlace.Shared, materialIndex, value, duration);

    /// <summary>In the shared material of the mesh renderer on trans.</summary>
    public static TweenHandle? MatrerialDOColor(Transform? trans, string? color, string property, float duration) =>
        Find<MeshRenderer>(trans)?.SharedMaterial!.TweenColor(property, UiUtil.IntToColor(color), duration);

    /// <summary>Despite its name, it writes to the skinned renderers' own materials.</summary>
    public static TweenHandle? TweenSkinMaterialPropertyBlockColor(Transform? trans, string property_name, Color start_color,
        Color end_color, float duration, int ease)
    {
        if (FindBelow<SkinnedRenderer>(trans) == null) return null;
        ValueId name = property_name;
        foreach (var renderer in Each<SkinnedRenderer>(trans, Reach.Active)) renderer.Material.Values.SetColor(name, start_color);
        var tween = TweenTogether<SkinnedRenderer, Color>(trans, Reach.Active, start_color, end_color, duration,
            (renderer, color) => renderer.Material.Values.SetColor(name, color));
        return tween?.SetEase(ease);
    }

    /// <summary>Fades "_TintColor" in every renderer's block, from the material's tint if the block has none.</summary>
    public static void DOParticleFade(float end_value, float duration, Transform? trans, string? path = null) =>
        TweenSlots(GetTarget(trans, path), ShaderPlace.Block, 0, slot =>
        {
            var tint = slot.Get(s_tintColor).Color;
            var fade = Tween.Feed(tint, tint.WithAlpha(end_value), duration, color => slot.Values.SetColor(s_tintColor, color));
            return fade.SetOwner(slot.Owner);
        });

    /// <summary>Moves "_GradientValue" in the material of the graphic on trans.</summary>
    public static void GlideGradientValue(Transform? trans, float start_Value, float end_Value, float duration)
    {
        if (Find<Graphic>(trans) is not { } graphic) return;
        var values = MaterialOf(graphic).Values;
        Tween.Feed(start_Value, end_Value, duration, value => values.SetFloat(s_gradientValue, value)).SetOwner(graphic);
    }

    public static void SetGlobalColor(string? color_str) => Globals.Values.SetColor("GlobalColor", UiUtil.IntToColor(color_str));

    public static void SetGlobalFloat(string value_name, float value) => Globals.Values.SetFloat(value_name, value);

    /// <summary>Makes "GlobalColor" follow the camera's field of view.</summary>
    public static void InitGlobalColorConfig(float fov_min, float fov_max, string fov_min_color, string fov_max_color) =>
        ShaderGlobalColorCtl.InitGlobalColorConfig(fov_min, fov_max, fov_min_color, fov_max_color);

    /// <summary>The material to write to. A graphic without one first gets a copy of the default one, which must never change.</summary>
    static Material MaterialOf(Graphic graphic) => graphic.Material.OrNull() ?? OwnMaterialOf(graphic);

    /// <summary>The graphic's private material. Copies are known by a parenthesis in their name.</summary>
    static Material OwnMaterialOf(Graphic graphic)
    {
        var material = graphic.Material.OrNull() ?? Graphic.DefaultMaterial;
        if (material.Name.Contains('(', StringComparison.Ordinal)) return material;
        var copy = material.Copy();
        copy.Name += " (Instance)";
        graphic.Material = copy;
        return copy;
    }

    static ShaderSlot? FirstSlot(Transform? trans, ShaderPlace place) => ShaderSlot.Of(FindBelow<Renderer>(trans), place);

    /// <summary>Calls `start` for one slot, or for all, of the active renderers, and collects the tweens that it returns.</summary>
    /// <param name="onlyWith">If given, slots whose shader lacks this property are skipped.</param>
    static List<TweenHandle> TweenSlots(Transform? trans, ShaderPlace place, int slot, Func<ShaderSlot, TweenHandle?> start,
        string? onlyWith = null)
    {
        var tweens = new List<TweenHandle>();
        foreach (var renderer in Each<Renderer>(trans, Reach.Active))
        {
            for (var i = 0; i < renderer.MaterialCount; i++)
            {
                if (slot != AllSlots && slot != i || onlyWith != null && !renderer.SharedMaterialAt(i)!.Has(onlyWith)) continue;
                if (start(ShaderSlot.Of(renderer, place, i)!.Value) is { } tween) tweens.Add(tween);
            }
        }
        return tweens;
    }

    static TweenHandle? SetOrTweenBound(ShaderSlot slot, ValueId name, float end, float duration) =>
        duration == 0 ? slot.SetOrTween(name, end, 0) : slot.Material.TweenFloat(name, end, duration).SetOwner(slot.Owner);

    static TweenHandle Fade(ShaderSlot slot, float alpha, float duration) =>
        Tween.Of(slot.Material, static m => m.Get(s_mainColor).Color.A, SetAlpha, alpha, duration).SetOwner(slot.Owner);

    static TweenHandle? FadeSlot(Transform? trans, ShaderPlace place, int index, float alpha, float duration) =>
        index < 0 ? null : TweenSlots(trans, place, index, slot =>
        {
            Tween.KillAllOf(slot.Material);
            return Fade(slot, alpha, duration);
        }).LastOrDefault();
}
