using Client.Common;
using Client.Services;
using Client.UI.Widgets;
using Client.UI.Widgets.Tabs;
using Engine.Animating;
using Engine.Objects;

namespace Client.UI.Facade;

// Tabs, buttons, rewards, and the widgets that load a controller or an effect by name.
static partial class ZVUINew
{
    /// <summary>The bundles that hold several effects or controllers, by the name of each.</summary>
    static Dictionary<string, string> dictEffectBundle = [], dictControllerBundle = [];

    /// <summary>Selects the target in its parent's tab group, and activates everything below it.</summary>
    public static void SetTab(Transform? trans, string? path = null) => GroupAbove<ZVUITabGroup>(trans, path, out var name)?.Active(name);

    public static void SetTabSelf(Transform? trans, string? path = null) =>
        GroupAbove<ZVUITabGroup>(trans, path, out var name)?.ActiveSelf(name);

    public static void SetAnimTab(bool anim, Transform? trans, string? path = null, Action? onShowCallBack = null,
        Action? onEndCallBack = null) =>
        GroupAbove<ZVUIAnimatedTabGroup>(trans, path, out var name)
            ?.Active(name, anim, ScriptCallbacks.UntilReload(onShowCallBack), ScriptCallbacks.UntilReload(onEndCallBack));

    /// <summary>Here the target is the group itself.</summary>
    public static string GetTabActiveName(Transform? trans, string? path = null) => Find<ZVUITabGroup>(trans, path)?.ActiveTabName ?? "";

    /// <summary>Selects the target in its parent's button group.</summary>
    public static void SetBtn(Transform? trans, string? path = null) =>
        GroupAbove<ZVUIButtonGroup>(trans, path, out var name)?.SetSelectButton(name);

    /// <summary>Both callbacks get the look that the slot shows: the first now, the second at each click.</summary>
    public static void SetReward(string reward_type, Callback<Transform>? trans_callback, Callback<Transform?>? clk_callback,
        Transform? trans, string? path = null) =>
        Find<ZVUIReward>(trans, path)?.UpdateView(reward_type, trans_callback, clk_callback);

    public static void SetDictEffectBundle(Dictionary<string, string>? dict) => dictEffectBundle = dict ?? [];

    public static string? GetEffectBundle(string effectName) => dictEffectBundle.GetValueOrDefault(effectName);

    public static void SetDictControllerBundle(Dictionary<string, string>? dict) => dictControllerBundle = dict ?? [];

    public static string? GetControllerBundle(string controllerName) => dictControllerBundle.GetValueOrDefault(controllerName);

    /// <summary>An empty name removes the effect. Otherwise the callback runs at once, with null if the effect is still loading.</summary>
    public static void SetEffect(string? effect_name, Transform? trans, string? path = null, Callback<Transform?>? call_back = null)
    {
        if (Find<ZVUIEffect>(trans, path) is not { } holder) return;
        holder.SetEffectName(effect_name);
        if (!string.IsNullOrEmpty(effect_name)) call_back?.Invoke(holder.GetEffectTrans());
    }

    public static void CleanEffect(Transform? trans, string? path = null) => SetEffect(null, trans, path);

    /// <summary>Only stores the path. The widget loads it when it is enabled, or at its first trigger.</summary>
    public static void SetController(string? controllerPath, Transform? trans, string? path = null) =>
        Find<ZVUIController>(trans, path)?.SetControllerName(controllerPath);

    /// <summary>Like SetAnimatorTrigger, through the target's ZVUIController.</summary>
    public static float SetControllerTrigger(string trigger, Transform? trans, string? path = null) =>
        Find<ZVUIController>(trans, path)?.SetTrigger(trigger) ?? 0;

    public static void DestroyController(Transform? trans, string? path = null)
    {
        Find<ZVUIController>(trans, path)?.DestroyNow();
        Find<Animator>(trans, path)?.DestroyNow();
    }

    /// <summary>The bundle path and asset name to load. With a bundle, that takes the place of the name in the path.</summary>
    internal static (string Path, string Asset) Redirect(string path, string name, string? bundle) =>
        string.IsNullOrEmpty(bundle) ? (path, "") : (path.Replace(name, bundle, StringComparison.OrdinalIgnoreCase), name);

    static T? GroupAbove<T>(Transform? trans, string? path, out string targetName) where T : class
    {
        var target = GetTrans(trans, path);
        targetName = target?.Name ?? "";
        return Find<T>(target?.Parent);
    }
}
