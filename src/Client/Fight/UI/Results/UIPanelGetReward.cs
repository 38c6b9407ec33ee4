/*
 * Plays money and then bullets when the panel is shown. Init sorts the templates by type, and a
 * routine then takes one icon per type, which tweens lift, hold and fade until PutBack hides it
 * for reuse. An icon is in _usingGOs while it moves and in _unusedGOs afterwards.
 */
using System.Collections;
using System.Numerics;
using Engine.Objects;
using Engine.Routines;
using Engine.Tweens;
using Engine.UI;

namespace ZorvGame;

/// <summary>
/// Floats reward icons up one after another. Each child of "dynamic" is a template, named like "reward_2" after its type.
/// </summary>
sealed class UIPanelGetReward : UIBase
{
    public enum SLGRewardType { Money = 1, Bullet = 2 }

    const float StepSeconds = 0.3f, IntervalSeconds = 0.6f;

    static readonly Vector3 s_start = new(0, -300, 0), _moveToDest = new(0, -200, 0);

    readonly Dictionary<SLGRewardType, SceneObject> _templates = [];
    readonly List<(SLGRewardType Type, CanvasGroup Icon)> _unusedGOs = [], _usingGOs = [];
    Transform _dynamicRoot = null!;

    public override void Init()
    {
        base.Init();
        _dynamicRoot = Child("panel/dynamic");
        for (var i = 0; i < _dynamicRoot.ChildCount; i++)
        {
            var template = _dynamicRoot.Child(i).SceneObject;
            template.Active = false;
            // "reward_2" splits into "reward" and "2" and so serves type 2, Bullet; parts after
            // the second are ignored. A missing number or a type that is already taken stops Init.
            if (template.Name.Split('_') is not [_, var key, ..] || CellText.AsInt(key) is not { } type
                || !_templates.TryAdd((SLGRewardType)type, template))
                throw new InvalidOperationException($"The reward template '{template.Name}' needs a number of its own after its first '_'");
        }
    }

    public override void ShowPanel(bool toShow)
    {
        base.ShowPanel(toShow);
        // PutBack removes the icon from _usingGOs, so the loop takes the last one until none is
        // left instead of enumerating the list.
        if (toShow) ShowRewardList([SLGRewardType.Money, SLGRewardType.Bullet]);
        else while (_usingGOs.Count > 0) PutBack(_usingGOs[^1]);
    }

    public void ShowRewardList(SLGRewardType[] types) => StartRoutine(CoShowRewardList(types));

    IEnumerator CoShowRewardList(SLGRewardType[] types)
    {
        foreach (var type in types)
        {
            if (GetReward(type) is { } icon) Float(type, icon);
            // A type without a template still takes up its interval.
            yield return Wait.Seconds(IntervalSeconds);
        }
    }

    /// <summary>Null for a type without a template.</summary>
    CanvasGroup? GetReward(SLGRewardType type)
    {
        // With no idle icon of the type, Find returns a default tuple whose Icon is null, and a
        // new copy is made.
        var icon = _unusedGOs.Find(idle => idle.Type == type).Icon
            ?? _templates.GetValueOrDefault(type)?.Copy(_dynamicRoot).GetOrAdd<CanvasGroup>();
        if (icon == null) return null;
        _unusedGOs.Remove((type, icon));
        _usingGOs.Add((type, icon));
        icon.SceneObject.Active = true;
        return icon;
    }

    /// <summary>
    /// An icon rises for 0.3 s, stays for 0.3 s and fades for 0.3 s. The next one starts after 0.6
    /// s, so two can be visible at once, and two of the same type need two copies.
    /// </summary>
    void Float(SLGRewardType type, CanvasGroup icon)
    {
        icon.Transform.LocalPosition = s_start;
        icon.Alpha = 0;
        icon.TweenAlpha(1, StepSeconds).SetEase(Ease.Linear);
        icon.Transform.TweenLocalPosition(_moveToDest, StepSeconds).SetEase(Ease.OutQuad).OnComplete(FadeOut);

        void FadeOut() =>
            icon.TweenAlpha(0, StepSeconds).SetEase(Ease.Linear).SetDelay(StepSeconds).OnComplete(() => PutBack((type, icon)));
    }

    void PutBack((SLGRewardType Type, CanvasGroup Icon) reward)
    {
        // The fades belong to the CanvasGroup and the movement to its Transform, so both are
        // killed. A movement that survived hiding would start FadeOut and put the icon back twice.
        Tween.KillAllOf(reward.Icon);
        Tween.KillAllOf(reward.Icon.Transform);
        reward.Icon.SceneObject.Active = false;
        _usingGOs.Remove(reward);
        _unusedGOs.Add(reward);
    }
}
