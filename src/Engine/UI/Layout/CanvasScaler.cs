using System.Numerics;
using Engine.Objects;

namespace Engine.UI.Layout;

/// <summary>Scales the canvas on its object, so that its size in canvas units is nearly the same on every screen.</summary>
public sealed class CanvasScaler : UIPart
{
    /// <summary>The size in units for which the canvas is designed.</summary>
    [Setting] public Vector2 ReferenceResolution { get; set => Change(ref field, value); } = new(1334, 750);

    /// <summary>0 matches the reference width and 1 the reference height; the other axis follows the screen's aspect ratio.</summary>
    [Setting] public float Match { get; set => Change(ref field, value); }

    /// <summary>Pixels for each canvas unit on a screen of this size.</summary>
    internal float FactorFor(Vector2 screen)
    {
        var factors = screen / ReferenceResolution;
        return MathF.Pow(factors.X, 1 - Match) * MathF.Pow(factors.Y, Match);
    }

    void Change<T>(ref T field, T value)
    {
        field = value;
        if (IsOn) Get<Canvas>()?.Fit();
    }

    protected override void OnEnable() => Get<Canvas>()?.Fit();

    protected override void OnDisable() => Get<Canvas>()?.Fit();
}
