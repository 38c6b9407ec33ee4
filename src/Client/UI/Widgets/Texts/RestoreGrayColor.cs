using Client.Common;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Engine;
using Engine.Objects;
using Engine.Rays;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Makes a button of the older kit look and act disabled, and brings it back. It covers the widgets that are there at its first use.
/// </summary>
sealed class RestoreGrayColor : Behaviour
{
    static readonly Color mGrayColor = UiUtil.IntToColor("#c7c8c8ff");

    /// <summary>The sprites and labels, with their own colours.</summary>
    readonly List<(IKitWidget Widget, Color Color)> _widgets = [];

    BoxCollider? m_box;
    bool mInit;

    public void TryInit()
    {
        if (mInit) return;
        mInit = true;
        foreach (var widget in new Each<IKitWidget>(Transform, Reach.All))
            if (widget is KitSprite or KitLabel) _widgets.Add((widget, widget.Color));
        m_box = Get<BoxCollider>() ?? SceneObject.GetBelow<BoxCollider>();
    }

    public void SetGray() => Apply(isGray: true);

    public void Reset() => Apply(isGray: false);

    protected override void OnEnable() => TryInit();

    protected override void OnDisable() => Reset();

    /// <summary>The kit draws a black sprite in grey.</summary>
    void Apply(bool isGray)
    {
        TryInit();
        foreach (var (widget, color) in _widgets)
        {
            if (!widget.IsAlive()) continue;
            var grey = widget is KitSprite ? Color.Black : mGrayColor;
            widget.Color = isGray ? grey : color;
        }
        if (m_box != null) m_box.Enabled = !isGray;
    }
}
