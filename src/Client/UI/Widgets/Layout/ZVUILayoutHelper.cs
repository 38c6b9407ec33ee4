using Engine.Objects;

namespace Client.UI.Widgets.Layout;

/// <summary>Mirrors the ignoreSelf flag of the layout on its object, for tools that inspect a running window.</summary>
sealed class ZVUILayoutHelper : Behaviour
{
    public ZVUILayout? layout { get; private set; }

    public bool ignoreSelf { get; private set; }

    protected override void Awake() => layout = Get<ZVUILayout>();

    protected override void Step()
    {
        if (layout != null) ignoreSelf = layout.ignoreSelf;
    }
}
