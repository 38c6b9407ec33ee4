using Client.UI.Facade;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI;

namespace Client.UI.Widgets.Tabs;

/// <summary>
/// Switches tabs by fading the others out and then the chosen one in. All tabs stay active, but only the shown one takes pointers.
/// </summary>
sealed class ZVUIAlphaTabGroup : ZVUIAnimatedTabGroup
{
    Sequence _switchTween;

    public override void Active(string tabName, bool needAnim, Action? onShowCallBack, Action? onEndCallBack)
    {
        _switchTween.Kill();
        ActiveTabName = tabName;
        if (!needAnim)
        {
            foreach (var tab in tabList)
                if (tab != null) GroupOf(tab).Alpha = tab.Name == tabName ? 1 : 0;
            GivePointersTo(tabName);
        }
        else Fade(tabName, onShowCallBack, onEndCallBack);
    }

    /// <summary>A method of its own, because its closures would otherwise be allocated at every switch.</summary>
    void Fade(string tabName, Action? onShowCallBack, Action? onEndCallBack)
    {

        GivePointersTo(null);
        _switchTween = Sequence.Start();
        foreach (var tab in tabList)
            if (tab != null && tab.Name != tabName) _switchTween.Join(GroupOf(tab).TweenAlpha(0, animDuration));
        if (tabList.FindLast(tab => tab != null && tab.Name == tabName) is { } chosen)
        {
            if (onShowCallBack != null) _switchTween.Append(onShowCallBack);
            _switchTween.Append(GroupOf(chosen).TweenAlpha(1, animDuration));
        }
        _switchTween.Append(() => GivePointersTo(ActiveTabName));
        if (onEndCallBack != null) _switchTween.Append(onEndCallBack);
    }

    protected override void OnDestroy() => _switchTween.Kill();

    static CanvasGroup GroupOf(SceneObject tab) => tab.GetOrAdd<CanvasGroup>();

    void GivePointersTo(string? tabName)
    {
        foreach (var tab in tabList)
            if (tab != null) ZVUINew.SetCanvasGroupBlocksRaycasts(tab.Name == tabName, GroupOf(tab).Transform);
    }
}
