using Engine.Objects;

namespace Client.UI.Widgets.Tabs;

/// <summary>A tab group whose switches take time.</summary>
abstract class ZVUIAnimatedTabGroup : ZVUITabGroup
{
    /// <summary>The length of each half of a switch, in seconds.</summary>
    [Setting] public float animDuration = 0.3f;

    public override void Active(string tabName) => Active(tabName, needAnim: true, null, null);

    /// <summary>The callbacks run when the new tab begins to show, and at the end. A switch without animation calls neither.</summary>
    public abstract void Active(string tabName, bool needAnim, Action? onShowCallBack, Action? onEndCallBack);
}
