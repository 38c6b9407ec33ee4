using System.Numerics;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;

namespace Engine.UI.Controls;

/// <summary>A value in a range, which the player sets by dragging a handle. It also serves as a progress bar.</summary>
public class Slider : UIPart, IPointerDownHandler, IPointerUpHandler, IPotentialDragHandler, IDragHandler
{
    float _value;
    Vector2 _grip;                  // from the handle's centre to the point where it was grabbed
    PointerEvent? _holder;

    [Setting] public float MinValue { get; set => Change(ref field, value); }
    [Setting] public float MaxValue { get; set => Change(ref field, value); } = 1;
    [Setting] public bool WholeNumbers { get; set => Change(ref field, value); }
    [Setting] public SliderDirection Direction { get; set => Change(ref field, value); }

    /// <summary>Stretched over its parent in proportion to the value. If it has a filled Image, the fill amount is set instead.</summary>
    [Setting] public RectTransform? FillRect { get; set => Change(ref field, value); }

    /// <summary>The handle, which moves along its parent.</summary>
    [Setting] public RectTransform? HandleRect { get; set => Change(ref field, value); }

    [Setting]
    public float Value
    {
        get => Fit(_value);
        set
        {
            var before = Value;
            SetSilently(value);
            if (Value != before) ValueChanged?.Invoke(Value);
        }
    }

    public Action<float>? ValueChanged { get; set; }

    /// <summary>The value as a fraction of the range, from 0 to 1.</summary>
    public float NormalizedValue
    {
        get => MaxValue > MinValue ? (Value - MinValue) / (MaxValue - MinValue) : 0;
        set => Value = MinValue + value * (MaxValue - MinValue);
    }

    bool IsVertical => Direction >= SliderDirection.BottomToTop;
    bool IsReversed => Direction is SliderDirection.RightToLeft or SliderDirection.TopToBottom;

    /// <summary>Sets the value without calling ValueChanged.</summary>
    public void SetSilently(float value)
    {
        _value = IsOn ? Fit(value) : value;             // not clamped yet: a template may still set the limits
        Show();
    }

    float Fit(float value)
    {
        // NaN is a progress of 0 out of 0.
        value = float.IsNaN(value) ? MinValue : Math.Clamp(value, MinValue, Math.Max(MinValue, MaxValue));
        return WholeNumbers ? MathF.Round(value) : value;
    }

    void Change<T>(ref T field, T value)
    {
        field = value;
        if (IsOn) Value = _value;
    }

    protected override void OnEnable() => SetSilently(_value);

    void Show()
    {
        if (!IsOn) return;
        var part = IsReversed ? 1 - NormalizedValue : NormalizedValue;
        if (FillRect.IsAlive())
        {
            if (FillRect.Get<Image>() is { Kind: ImageKind.Filled } image) image.FillAmount = NormalizedValue;
            else Span(FillRect, IsReversed ? part : 0, IsReversed ? 1 : part);
        }
        if (HandleRect.IsAlive()) Span(HandleRect, part, part);
    }

    void Span(RectTransform rect, float from, float to)
    {
        (rect.AnchorMin, rect.AnchorMax) = IsVertical
            ? (new Vector2(0, from), new Vector2(1, to))
            : (new Vector2(from, 0), new Vector2(to, 1));
    }

    public virtual void OnPotentialDrag(PointerEvent e) => e.UsesDragThreshold = false;

    /// <summary>A press beside the handle moves it to the pointer; a press on the handle grabs it at that point.</summary>
    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!TakesHold(e)) return;
        _grip = Vector2.Zero;
        if (HandleRect.IsAlive() && HandleRect.TryGetLocalPoint(e.Position, e.PressCamera, out var point)
            && HandleRect.Rect.Contains(point)) _grip = point - HandleRect.Rect.Center;
        else Follow(e);
    }

    public virtual void OnPointerUp(PointerEvent e) { }

    public virtual void OnDrag(PointerEvent e)
    {
        if (TakesHold(e)) Follow(e);
    }

    /// <summary>False while another pointer holds the slider: two of them would pull it to and fro.</summary>
    bool TakesHold(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || _holder is { IsHeld: true } && _holder != e) return false;
        _holder = e;
        return true;
    }

    void Follow(PointerEvent e)
    {
        var moving = HandleRect.OrNull() ?? FillRect;
        if (!moving.IsAlive() || (moving.Parent as RectTransform ?? RectTransform) is not { } track) return;
        if (!track.TryGetLocalPoint(e.Position, e.PressCamera, out var point)) return;
        var axis = IsVertical ? 1 : 0;
        var length = track.Rect.Size[axis];
        if (length <= 0) return;
        var part = Math.Clamp((point - _grip - track.Rect.Min)[axis] / length, 0, 1);
        NormalizedValue = IsReversed ? 1 - part : part;
    }
}
