using Engine.Objects;
using Engine.UI.Layout;

namespace Engine.UI;

/// <summary>Whatever makes up a canvas: graphics, masks, groups, controls. Its object needs a rectangle.</summary>
public abstract class UIPart : Behaviour
{
    RectTransform? _rect;

    public RectTransform RectTransform => _rect ??= RectTransform.Of(this);

    /// <summary>Its rectangle has another size or pivot; called while it is on.</summary>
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
