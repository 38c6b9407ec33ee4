namespace Engine.UI.Controls;

/// <summary>
/// When one of the group's toggles is checked, the others are unchecked. Setting Group on a checked toggle doesn't uncheck the others.
/// </summary>
public sealed class ToggleGroup : UIPart
{
    readonly List<Toggle> _toggles = [];

    internal void Add(Toggle toggle) => _toggles.Add(toggle);

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal void TurnOffOthers(Toggle toggle)
    {
        for (var i = _toggles.Count - 1; i >= 0 && i < _toggles.Count; i--)
            if (!ReferenceEquals(_toggles[i], toggle)) _toggles[i].Checked = false;
    }
}
