using Engine.Objects;
using Engine.UI.Controls;

namespace Client.UI.Widgets;

/// <summary>Switches components on and off with the toggle on its object.</summary>
sealed class ZVUIToggledComponents : Behaviour
{
    /// <summary>Those in `activate` are enabled while the toggle is checked, and those in `deactivate` while it isn't.</summary>
    [Setting] public List<Behaviour> activate = [], deactivate = [];

    public void OnToggle(bool isOn)
    {
        Enable(activate, isOn);
        Enable(deactivate, !isOn);
    }

    protected override void Awake()
    {
        if (Get<Toggle>() is not { } toggle) return;
        OnToggle(toggle.Checked);
        toggle.ValueChanged += OnToggle;
    }

    protected override void OnDestroy() => Get<Toggle>()?.ValueChanged -= OnToggle;

    static void Enable(List<Behaviour> components, bool isEnabled)
    {
        foreach (var component in components)
            if (component != null) component.Enabled = isEnabled;
    }
}
