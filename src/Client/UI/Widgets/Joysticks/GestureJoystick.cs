using System.Numerics;
using Client.UI.Facade;
using Engine.Inputs;
using Engine.Objects;
using Engine.Rays;
using Engine.UI;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Joysticks;

/// <summary>
/// A joystick that reports its knob's offset, as a share of its radius, in every frame while it is held, and zero once at the release.
/// </summary>
sealed class GestureJoystick : Behaviour
{
    [Setting] public Image Background { get; set; } = null!;

    /// <summary>A child of the background.</summary>
    [Setting] public Image Knob { get; set; } = null!;

    /// <summary>Where a touch must begin; without it, on the background.</summary>
    public PolygonArea? Area { get; set; }

    public Action<Vector2>? Output { get; set; }

    int? _finger;

    protected override void Step()
    {
        if (_finger == null && (Input.Touches.IsEmpty || ZVUINew.IsPutAway(Transform))) return;
        if (Canvas.Above(Background.RectTransform)?.Root.Camera is not { } camera) return;
        var rect = Background.RectTransform;
        foreach (ref readonly var touch in Input.Touches)
        {
            var world = camera.ScreenToWorld(new Vector3(touch.Position, 0));
            var local = rect.ToLocal(world).AsVector2();
            if (_finger == null && touch.Phase == TouchPhase.Began
                && (Area != null ? Area.Contains(world.AsVector2()) : rect.Rect.Contains(local))) _finger = touch.Finger;
            if (touch.Finger != _finger || touch.IsOver) continue;
            var share = (local - rect.Rect.Center) / (rect.Rect.Width / 2);
            Report(share.Length() > 1 ? Vector2.Normalize(share) : share);
            return;
        }
        Release();
    }

    protected override void OnDisable() => Release();

    void Release()
    {
        if (_finger == null) return;
        _finger = null;
        Report(Vector2.Zero);
    }

    void Report(Vector2 share)
    {
        if (Knob != null) Knob.RectTransform.AnchoredPosition = share * Background.RectTransform.Rect.Width / 2;
        Output?.Invoke(share);
    }
}
