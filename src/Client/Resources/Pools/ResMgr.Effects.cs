using Client.UI.Facade;
using Client.UI.Widgets;
using Engine;
using Engine.Objects;
using PlacedCallback = Client.Common.Callback<object?, Engine.Objects.Transform?>;
using PreloadCallback = Client.Common.Callback<object?>;

namespace Client.Resources.Pools;

// Effects. One that is loaded under a window is sorted into the window's layers and clipped by the mask above it.
sealed partial class ResMgr
{
    public static void LoadEffect(string effect_name, PlacedCallback? call_back, object? param, SceneObject? parent, string? name = "") =>
        LoadObj(s_pool_dic[POOL_TYPE.Effect], GetEffectPath(effect_name), call_back, param, parent, true, name, LoadAdaptEffect);

    public static void LoadEffectAsyn(string effect_name, PlacedCallback? call_back, object? param, SceneObject? parent,
        string? name = "") =>
        LoadObj(s_pool_dic[POOL_TYPE.Effect], GetEffectPath(effect_name), call_back, param, parent, false, name, LoadAdaptEffect);

    /// <summary>Makes a copy now, or returns null. The asset is named by what follows the last "_" of the effect's name.</summary>
    public static SceneObject? GetEffect(string effect_name, PlacedCallback? call_back = null, object? param = null,
        Transform? parent = null) =>
        GetObj(s_pool_dic[POOL_TYPE.Effect], GetEffectPath(effect_name), StringToLower(GetEffectFileName(effect_name)),
            call_back, param, parent);

    public static void PreLoadEffectAsync(string effect_name, PreloadCallback? call_back, object? param = null) =>
        PreLoadObj(s_pool_dic[POOL_TYPE.Effect], GetEffectPath(effect_name), call_back, param,
            StringToLower(GetEffectFileName(effect_name)));

    /// <summary>Counts an object as a user of the effect.</summary>
    public static void AddLoadEffect(Transform obj, string eff_name) => s_pool_dic[POOL_TYPE.Effect].AddTrans(eff_name, obj.SceneObject);

    public static void RemoveLoadEffect(Transform obj, string eff_name) =>
        s_pool_dic[POOL_TYPE.Effect].RemoveTrans(StringToLower(eff_name), obj.SceneObject);

    static void LoadAdaptEffect(Transform effect)
    {
        Guarded(effect, static place => ZVUILayerAdapter.AdaptEffect(place, 0));
        Guarded(effect.Parent, ZVUINew.UpdateClip);
    }

    static void AdaptEffectsBelow(SceneObject? parent)
    {
        if (parent == null) return;
        Guarded(parent.Transform, static place => ZVUILayerAdapter.AdaptEffect(place, 0));
        Guarded(parent.Transform, ZVUINew.UpdateClip);
    }

    /// <summary>An effect that can't be adapted still counts as loaded.</summary>
    static void Guarded(Transform? place, Action<Transform> adapt)
    {
        try
        {
            if (place != null) adapt(place);
        }
        catch (Exception e)
        {
            Log.Error(Channel, $"The effect at '{place!.SceneObject.Path}' can't be adapted to its window", e);
        }
    }
}
