using System.Numerics;
using Client.UI.Widgets;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace Client.Story.Graph.Parts;

/// <summary>
/// An invisible patch on a panel with a choice that has just come up, over the place that was pressed last. It takes the presses of a
/// player who is still clicking a talk on, and goes once he has stopped. The rest of the panel can be pressed at once.
/// </summary>
sealed class ClickingOnGuard : Behaviour, IPointerDownHandler, IPointerClickHandler
{
    /// <summary>In canvas units. A finger that taps quickly hits places up to half as far apart.</summary>
    const float Size = 160;

    /// <summary>The time without a press after which the next one is meant for the panel.</summary>
    const double QuietSeconds = 0.8;

    double _end;

    public static void Cover(SceneObject? panel)
    {
        if (panel == null) return;
        var patch = RectTransform.Create("clicking_on", panel.Transform);
        patch.SizeDelta = new Vector2(Size);
        patch.SceneObject.Add<ZVUIEmptyButton>();
        patch.SceneObject.Add<ClickingOnGuard>().Follow(Input.LastPress);
    }

    public void OnPointerDown(PointerEvent e) => Follow(e.Position);

    /// <summary>Does nothing, so that the panel below doesn't get the click either.</summary>
    public void OnPointerClick(PointerEvent e) { }

    protected override void Step()
    {
        if (Clock.RealTime >= _end) SceneObject.Destroy();
    }

    void Follow(Vector2 press)
    {
        _end = Clock.RealTime + QuietSeconds;
        if (Transform.Parent is RectTransform panel && panel.TryGetLocalPoint(press, Canvas.Above(panel)?.Root.Camera, out var point))
            Transform.LocalPosition = new Vector3(point, 0);
    }
}
