using System.Numerics;
using Engine.Objects;

namespace Engine.UI.Layout;

/// <summary>Gives the canvas on its object a size in units that hardly depends on the screen.</summary>
public sealed class CanvasScaler : UIPart
{
    /// <summary>The size in units for which the canvas is designed.</summary>
    [Setting] public Vector2 ReferenceResolution { get; set => Change(ref field, value); } = new(1334, 750);

    /// <summary>0 keeps the width of the reference, 1 its height; the other one follows the screen's shape.</summary>
    [Setting] public float Match { get; set => Change(ref field, value); }

    /// <summary>Pixels for each unit.</summary>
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
