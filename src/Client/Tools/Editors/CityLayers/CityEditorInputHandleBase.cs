using System.Numerics;
using Engine.Drawing;
using Engine.UI.Pointers;

namespace Client.Tools.Editors.CityLayers;

/// <summary>In every layer, pans the camera with the right or middle button, and zooms it with the wheel.</summary>
sealed class CityEditorInputHandleBase : ICityInputHandle
{
    const float ZoomingSpeed = 10, LeastSize = 5, GreatestSize = 50;

    /// <summary>The point of the ground that stays under the pointer.</summary>
    Vector3 pos_pressing_start;

    public static CityEditorInputHandleBase Instance { get; } = new();

    public void OnDragStart(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) pos_pressing_start = EditorDesk.PlaneRayCast(e.PressPosition);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) Camera.Main!.Transform.Position += pos_pressing_start - EditorDesk.PlaneRayCast(e.Position);
    }

    public void OnScroll(PointerEvent e) =>
        Camera.Main!.Size = Math.Clamp(Camera.Main.Size - e.ScrollDelta.Y * ZoomingSpeed, LeastSize, GreatestSize);
}
