using Engine.Objects;

namespace Engine.UI.Controls;

/// <summary>
/// When one of the group's toggles is checked, the others are unchecked. Setting Group on a checked toggle doesn't uncheck the others.
/// </summary>
public sealed class ToggleGroup : UIPart
{
    /// <summary>Hidden ones too, so that only one is ever checked, whatever shows.</summary>
    readonly List<Toggle> _toggles = [];

    internal void Add(Toggle toggle) => _toggles.Add(toggle);

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal void TurnOffOthers(Toggle toggle)
    {
        using var toggles = PooledList<Toggle>.Rent();          // a copy, because listeners may destroy toggles
        toggles.Items.AddRange(_toggles);
        for (var i = toggles.Items.Count - 1; i >= 0 && toggle.Checked; i--)            // until a listener chooses another
            if (toggles.Items[i] is { IsAwake: true, IsDestroyed: false } other && !ReferenceEquals(other, toggle)) other.Checked = false;
    }
}
