using Engine.Objects;
using Engine.UI.Layout;

namespace Engine.UI;

/// <summary>The base of UI components: graphics, masks, groups and controls. Its object needs a RectTransform.</summary>
public abstract class UIPart : Behaviour
{
    RectTransform? _rect;

    public RectTransform RectTransform => _rect ??= RectTransform.Of(this);

    /// <summary>Called on an enabled component when its rectangle's size or pivot changes, also while its object is inactive.</summary>
    protected virtual void OnRectChanged() { }

    internal void TellRectChanged()
    {
        try
        {
            OnRectChanged();
        }
        catch (Exception e)
        {
            LogFailure(nameof(OnRectChanged), e);
        }
    }
}
