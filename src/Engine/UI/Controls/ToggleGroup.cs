using Engine.Objects;

namespace Engine.UI.Controls;

/// <summary>
/// When one of the group's toggles is checked, the others are unchecked. Setting Group on a checked toggle doesn't uncheck the others.
/// </summary>
public sealed class ToggleGroup : UIPart
{
    readonly List<Toggle> _toggles = [];

    /// <summary>The toggle that was checked last. If it or the others were hidden then, those are unchecked when they show.</summary>
    Toggle? _chosen;

    internal void Add(Toggle toggle) => _toggles.Add(toggle);

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    /// <summary>Whether another toggle of the group was checked after this one.</summary>
    internal bool HasLaterThan(Toggle toggle) =>
        _chosen is { Checked: true, IsDestroyed: false } chosen && !ReferenceEquals(chosen, toggle) && ReferenceEquals(chosen.Group, this);

    internal void Choose(Toggle toggle)
    {
        _chosen = toggle;
        if (!toggle.IsOn) return;
        using var toggles = PooledList<Toggle>.Rent();          // a copy, because listeners may disable toggles
        toggles.Items.AddRange(_toggles);
        for (var i = toggles.Items.Count - 1; i >= 0; i--)
            if (toggles.Items[i] is { IsOn: true } other && !ReferenceEquals(other, toggle)) other.Checked = false;
    }
}
