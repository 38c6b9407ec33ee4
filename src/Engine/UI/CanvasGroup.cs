using Engine.Objects;

namespace Engine.UI;

/// <summary>Fades the graphics on its object and below, or lets pointers pass through them.</summary>
public sealed class CanvasGroup : UIPart
{
    /// <summary>The opacity, multiplied by that of the groups above.</summary>
    [Setting] public float Alpha { get; set => Change(ref field, value); } = 1;

    /// <summary>If false, pointers pass through the group's graphics to whatever is behind them.</summary>
    [Setting] public bool BlocksRaycasts { get; set => Change(ref field, value); } = true;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsOn) CanvasTree.SetDirty(RectTransform);
    }

    protected override void OnEnable()
    {
        RectTransform.Group = this;
        CanvasTree.SetDirty(RectTransform);
    }

    protected override void OnDisable()
    {
        if (ReferenceEquals(RectTransform.Group, this)) RectTransform.Group = null;
        CanvasTree.SetDirty(RectTransform);
    }
}
