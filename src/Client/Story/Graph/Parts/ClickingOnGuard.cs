using System.Collections;
using System.Numerics;
using Client.UI.Widgets;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace Client.Story.Graph.Parts;

/// <summary>
/// An invisible patch on a panel with a choice that has just come up, over the place that was pressed last. For a moment it takes the
/// presses of a player who is still clicking a talk on. The rest of the panel can be pressed at once.
/// </summary>
sealed class ClickingOnGuard : Behaviour, IPointerDownHandler, IPointerClickHandler
{
    /// <summary>In canvas units. A finger that taps quickly hits places up to half as far apart.</summary>
    const float Size = 160;

    /// <summary>The time in which a player sees the choice and can stop clicking. Whoever clicks on after that means an answer.</summary>
    const double Seconds = 1;

    public static void Cover(SceneObject? panel)
    {
        if (panel == null) return;
        var patch = RectTransform.Create("clicking_on", panel.Transform);
        patch.SizeDelta = new Vector2(Size);
        patch.SceneObject.Add<ZVUIEmptyButton>();
        var guard = patch.SceneObject.Add<ClickingOnGuard>();
        guard.Follow(Input.LastPress);
        guard.StartRoutine(guard.Leave());
    }

    public void OnPointerDown(PointerEvent e) => Follow(e.Position);

    /// <summary>Does nothing, so that the panel below doesn't get the click either.</summary>
    public void OnPointerClick(PointerEvent e) { }

    IEnumerator Leave()
    {
        yield return null;          // the panel has been drawn by the next frame, however long that took
        yield return Wait.RealSeconds(Seconds);
        SceneObject.Destroy();
    }

    void Follow(Vector2 press)
    {
        if (Transform.Parent is RectTransform panel && panel.TryGetLocalPoint(press, Canvas.Above(panel)?.Root.Camera, out var point))
            Transform.LocalPosition = new Vector3(point, 0);
    }
}
