using Engine.UI.Controls;

namespace Client.UI.Widgets;

/// <summary>A scroll rect that rests while its content is scaled to nothing, as in a window that is about to open.</summary>
sealed class UIScrollRect : ScrollRect
{
    public bool IsHideByScale => Content == null || Content.WorldScale.Y <= 0;

    protected override void LateStep()
    {
        if (!IsHideByScale) base.LateStep();
    }

    /// <summary>Unlike the base, it keeps a drag that is under way.</summary>
    protected override void OnDisable() => StopMovement();
}
