using Client.Common;
using Client.UI.Framework.Older;
using Engine;
using Engine.Drawing;
using Engine.Tweens;

namespace Client.Presentation;

/// <summary>
/// The colours of a skill's moment in battle: the scene dims, and the acting unit stays bright. Its tweens ignore the time scale.
/// </summary>
static class GlobalColor
{
    public enum HeroType { Water = 1, Fire = 2, Wind = 3, Ghost = 4, Monster = 6 }

    public const string SkillStateLightCof = "_SkillStateLightCof", SkillStateRimColor = "_SkillStateRimColor",
        SkillStateDarkCof = "_SkillStateDarkCof";
    public const float GlobalTweenDuration = 0.2f, SingleTweenDuration = 0.2f;

    /// <summary>The environment colour that was last published.</summary>
    public static Color SkillStateDarkColor = Color.White;

    public static Color DarkColor = new(0.3f, 0.3f, 0.3f), DefaultColor = Color.White;

    /// <summary>The light factors of a highlighted and of a normal unit.</summary>
    public static Color SingleLightColor = new(5, 5, 5), SingleDefaultColor = Color.White;

    /// <summary>The rim colours of highlighted units.</summary>
    public static readonly Dictionary<HeroType, Color> CampColor = new()
    {
        [HeroType.Water] = UiUtil.IntToColor("#009BFA"),
        [HeroType.Fire] = UiUtil.IntToColor("#FA4500"),
        [HeroType.Wind] = UiUtil.IntToColor("#FAAC00"),
        [HeroType.Ghost] = UiUtil.IntToColor("#009BFA"),
        [HeroType.Monster] = UiUtil.IntToColor("#009BFA"),
    };

    public static readonly Dictionary<HeroType, Color> CampDefaultColor = CampColor.Keys.ToDictionary(camp => camp,
        _ => UiUtil.IntToColor("#FFA04E"));

    static Tween _tween;

    // ---- the environment

    public static void SetGlobalColorDefault() => SetGlobalColor(DefaultColor);

    /// <summary>Ends a running tween, and gives the scene its full light.</summary>
    public static void Reset()
    {
        _tween.Kill();
        SetGlobalColorDefault();
    }

    /// <summary>A running tween goes on, and overwrites the colour.</summary>
    public static void SetGlobalColor(Color color)
    {
        SkillStateDarkColor = color;
        Globals.Values.SetColor("_EnvirSystemColor", color);
    }

    public static void TweenGlobalColorDark() => TweenGlobalColor(DarkColor);

    public static void TweenGlobalColorDefault() => TweenGlobalColor(DefaultColor);

    public static void TweenGlobalColor(Color color)
    {
        _tween.Kill();
        _tween = Tween.To(static () => SkillStateDarkColor, SetGlobalColor, color, GlobalTweenDuration).SetEase(Ease.Linear).SetUnscaled();
    }

    // ---- one unit; these give the renderer a material of its own

    public static Tween TweenSingleLight(Renderer renderer, Callback? callback = null) =>
        TweenSingleColor(renderer, SingleLightColor, callback);

    public static Tween TweenSingleDefault(Renderer renderer, Callback? callback = null) =>
        TweenSingleColor(renderer, SingleDefaultColor, callback);

    public static void ShowSingleDefault(Renderer renderer) => renderer.Material.Values.SetColor(SkillStateLightCof, SingleDefaultColor);

    public static Tween TweenSingleColor(Renderer renderer, Color color, Callback? callback = null) =>
        TweenSingle(renderer, SkillStateLightCof, color, callback);

    /// <summary>For a camp without a colour no tween starts, and the callback runs at once.</summary>
    public static Tween TweenSingleCampLight(Renderer renderer, int camp, Callback? callback = null) =>
        TweenCamp(renderer, CampColor, camp, callback);

    /// <summary>For a camp without a colour no tween starts, and the callback runs at once.</summary>
    public static Tween TweenSingleCampDefault(Renderer renderer, int camp, Callback? callback = null) =>
        TweenCamp(renderer, CampDefaultColor, camp, callback);

    public static Tween TweenSingleCampColor(Renderer renderer, Color color, Callback? callback = null) =>
        TweenSingle(renderer, SkillStateRimColor, color, callback);

    static Tween TweenCamp(Renderer renderer, Dictionary<HeroType, Color> colors, int camp, Callback? callback)
    {
        if (colors.TryGetValue((HeroType)camp, out var color)) return TweenSingleCampColor(renderer, color, callback);
        callback?.Invoke();
        return default;
    }

    static Tween TweenSingle(Renderer renderer, string property, Color color, Callback? callback)
    {
        var tween = renderer.Material.TweenColor(property, color, SingleTweenDuration).SetEase(Ease.Linear).SetUnscaled();
        return callback == null ? tween : tween.OnComplete(callback.Invoke);
    }
}
