using System.Numerics;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Engine.UI.Layout;

/// <summary>
/// Makes a rectangle as large as the text or picture on its object, at the end of each frame in which one of them changed.
/// </summary>
public class ContentSizeFitter : UIPart
{
    Graphic? _graphic;
    bool _isWaiting;

    [Setting] public SizeFit HorizontalFit { get; set => Change(ref field, value); }
    [Setting] public SizeFit VerticalFit { get; set => Change(ref field, value); }

    void Change(ref SizeFit field, SizeFit value)
    {
        field = value;
        FitLater();
    }

    protected override void OnEnable()
    {
        _graphic = Get<Graphic>();
        if (_graphic is not null) _graphic.VerticesDirtied += FitLater;
        FitLater();
    }

    protected override void OnDisable()
    {
        if (_graphic is not null) _graphic.VerticesDirtied -= FitLater;
        _graphic = null;
    }

    protected override void OnRectChanged() => FitLater();

    void FitLater()
    {
        if (_isWaiting || !IsOn || HorizontalFit == SizeFit.Off && VerticalFit == SizeFit.Off) return;
        _isWaiting = true;
        CanvasPass.Add(this);
    }

    /// <summary>Fits the width first, because a text's height depends on it.</summary>
    internal void Fit()
    {
        _isWaiting = false;
        if (!IsOn || Get<ILayoutElement>() is not { } content) return;
        if (HorizontalFit != SizeFit.Off)
            Stretch(Vector2.UnitX, HorizontalFit == SizeFit.Least ? content.LeastWidth : content.PreferredWidth);
        if (VerticalFit != SizeFit.Off)
            Stretch(Vector2.UnitY, VerticalFit == SizeFit.Least ? content.LeastHeight : content.PreferredHeight);
    }

    void Stretch(Vector2 axis, float size)
    {
        var missing = size - Vector2.Dot(RectTransform.Rect.Size, axis);
        if (MathF.Abs(missing) > 0.001f) RectTransform.SizeDelta += missing * axis;
    }
}
