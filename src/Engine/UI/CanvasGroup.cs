using Engine.Objects;

namespace Engine.UI;

/// <summary>Fades all that lies on its object and below, or takes it out of the pointers' way.</summary>
public sealed class CanvasGroup : UIPart
{
    /// <summary>Multiplied with that of groups above.</summary>
    [Setting] public float Alpha { get; set => Change(ref field, value); } = 1;

    /// <summary>Whether pointers hit what lies below; if not, they reach what is behind.</summary>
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
