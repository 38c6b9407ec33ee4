using System.Numerics;
using Client.Common;
using Client.UI.Framework;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;

namespace Client.UI.Widgets;

/// <summary>A slider whose foreground shows the value by its size, or by its fill amount if it is a filled image.</summary>
sealed class ZVUISlider : Behaviour
{
    public enum Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

    static Callback<Transform>? _onAllChange;

    [Setting] public Image? background, foreground;
    [Setting] public RectTransform? thumb;
    [Setting] public Direction direction;

    /// <summary>The foreground's size at the value 1. It is also the length along which touches are measured.</summary>
    [Setting] public Vector2 foregroundSize;

    [Setting] float m_value;
    float _lastProgress = -1;
    bool _isHeld;
    PointerEvent? _holder;          // the pointer that holds it; null if a script has pressed it
    Callback? _onSubmit, _onChange;

    public float Value
    {
        get => m_value;
        set
        {
            m_value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (m_value == _lastProgress) return;
            _lastProgress = m_value;
            UpdateForeground();
            _onChange.CallAll();
        }
    }

    public bool IsHorizontal => direction is Direction.LeftToRight or Direction.RightToLeft;

    bool _isCustom => foreground!.Kind != ImageKind.Filled;

    /// <summary>The unit vector along which the value grows.</summary>
    Vector2 Way => (IsHorizontal ? Vector2.UnitX : Vector2.UnitY) * (direction is Direction.LeftToRight or Direction.BottomToTop ? 1 : -1);

    public void SetSubmitCallback(Callback? callback) => _onSubmit = callback;

    public void SetChangeCallback(Callback? callback) => _onChange = callback;

    /// <summary>The callback hears of every slider that a touch has changed.</summary>
    public static void SetOnAllChange(Callback<Transform>? callback) => _onAllChange = callback;

    protected override void FirstStep() => Init();

    public void Init()
    {
        if (foreground == null) return;
        if (background != null && background.SceneObject != SceneObject)
        {
            background.Transform.LocalPosition = default;
            ZVUIUtils.SetSize(background.RectTransform, ((RectTransform)Transform).Rect.Size);
        }
        if (foreground.SceneObject != SceneObject) foreground.Transform.LocalPosition = default;
        Listen(thumb?.Get<ZVUIEvent>(), Hold);
        Listen(background?.Get<ZVUIEvent>(), HoldAndTouch);
        if (_isCustom)
        {
            foreground.RectTransform.Pivot = (Vector2.One - Way) / 2;
            foreground.RectTransform.AnchoredPosition = -Way * foregroundSize / 2;
        }
        UpdateForeground();
    }

    /// <summary>Listens once, however often it is called, and beside whoever listens already.</summary>
    void Listen(ZVUIEvent? events, Callback<SceneObject> press)
    {
        if (events == null) return;
        events.compatibleScrollParent = SceneObject.GetAbove<ScrollRect>() != null;
        events.onDrag -= Drag;
        events.onDrag += Drag;
        events.onDown -= press;
        events.onDown += press;
        events.onUp -= Release;
        events.onUp += Release;
    }

    void Hold(SceneObject part) => TakeHold();

    void HoldAndTouch(SceneObject part)
    {
        if (TakeHold()) Touch();
    }

    void Drag(SceneObject part, Vector2 delta)
    {
        if (TakeHold() && Math.Abs(delta.X) > Math.Abs(delta.Y) == IsHorizontal) Touch();
    }

    /// <summary>False while another pointer holds the slider: two of them would pull it to and fro.</summary>
    bool TakeHold()
    {
        if (IsHeldByAnother) return false;
        _isHeld = true;
        _holder = UIEvents.Current;
        return true;
    }

    bool IsHeldByAnother => _isHeld && _holder is { IsHeld: true } && _holder != UIEvents.Current;

    /// <summary>One tap may be released twice.</summary>
    void Release(SceneObject part)
    {
        if (!_isHeld || IsHeldByAnother) return;
        _isHeld = false;
        UpdateForeground();
        _onSubmit?.Invoke();
    }

    void UpdateForeground()
    {
        if (foreground == null) return;
        var rect = foreground.RectTransform;
        var axis = Vector2.Abs(Way);
        if (_isCustom) ZVUIUtils.SetSize(rect, foregroundSize * (axis * m_value + Vector2.One - axis));
        else foreground.FillAmount = m_value;
        if (thumb == null) return;
        thumb.AnchoredPosition = _isCustom
            ? rect.AnchoredPosition + Way * foregroundSize * m_value
            : rect.AnchoredPosition * (Vector2.One - axis) + rect.Rect.Center * axis + Way * rect.Rect.Size * (m_value - 0.5f);
    }

    void Touch()
    {
        var length = IsHorizontal ? foregroundSize.X : foregroundSize.Y;
        var space = thumb == null ? Transform : thumb.Parent!;
        if (length <= 0 || ZVUIManager.uiCamera is not { } camera) return;
        var point = space.ToLocal(camera.ScreenToWorld(ZVUIEvent.GetCurrentPosition())).AsVector2();
        var before = m_value;
        Value = 0.5f + Vector2.Dot(point, Way) / length;
        if (this != null && m_value != before) _onAllChange?.Invoke(Transform);
    }
}
