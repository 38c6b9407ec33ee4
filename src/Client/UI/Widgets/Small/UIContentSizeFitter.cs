using System.Numerics;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Small;

/// <summary>
/// A size fitter that keeps two other rectangles in step with its own height and its text's width, such as a speech bubble.
/// </summary>
sealed class UIContentSizeFitter : ContentSizeFitter
{
    [Setting] public RectTransform? m_synHeightRect, m_synWidthRect;

    /// <summary>X is added to the width, and Y to the height.</summary>
    [Setting] public Vector2 m_extraHight;

    /// <summary>0 takes the text's width.</summary>
    [Setting] public float m_staticWigth;

    RectTransform m_thisRect => (RectTransform)Transform;

    protected override void OnRectChanged() => ForceUpdateDimensions();

    public void ForceUpdateDimensions()
    {
        base.OnRectChanged();
        SynchronizationRectHeight();
    }

    public void SynchronizationRectHeight()
    {
        if (m_synHeightRect != null && m_synHeightRect != m_thisRect)
            m_synHeightRect.SizeDelta = new Vector2(m_synHeightRect.Rect.Width, m_thisRect.Rect.Height + m_extraHight.Y);
        if (m_synWidthRect != null && m_synWidthRect != m_thisRect && Get<IPreferredTextWidth>() is { } text)
        {
            var width = m_staticWigth != 0 ? m_staticWigth : text.PreferredWidth + m_extraHight.X;
            m_synWidthRect.SizeDelta = new Vector2(width, m_synWidthRect.Rect.Height);
        }
    }
}
