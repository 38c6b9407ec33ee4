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

    /// <summary>Whether it was shown when it changed. A row that its list has put away since then keeps its size for now.</summary>
    bool _wasShown;

    [Setting] public SizeFit HorizontalFit { get; set => Change(ref field, value); }
    [Setting] public SizeFit VerticalFit { get; set => Change(ref field, value); }

    void Change(ref SizeFit field, SizeFit value)
    {
        field = value;
        FitLater();
    }

    protected override bool WakesHidden => true;

    protected override void Awake() => Watch();

    protected override void OnEnable()
    {
        Watch();
        FitLater();
    }

    protected override void OnDestroy()
    {
        if (_graphic is not null) _graphic.VerticesDirtied -= FitLater;
    }

    protected override void OnRectChanged() => FitLater();

    /// <summary>The text may have been added, or replaced, after the fitter woke.</summary>
    void Watch()
    {
        if (_graphic == null)
        {
            _graphic = Get<Graphic>();
            if (_graphic is not null) _graphic.VerticesDirtied += FitLater;
        }
    }

    void FitLater()
    {
        if (!IsAwake || !Enabled || HorizontalFit == SizeFit.Off && VerticalFit == SizeFit.Off) return;
        _wasShown |= IsOn;
        if (_isWaiting) return;
        _isWaiting = true;
        CanvasPass.Add(this);
    }

    /// <summary>Fits the width first, because a text's height depends on it.</summary>
    internal void Fit()
    {
        var isPutAway = _wasShown && !IsOn;
        _isWaiting = false;
        _wasShown = false;
        if (isPutAway || IsDestroyed || !Enabled || Get<ILayoutElement>() is not { } content) return;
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
