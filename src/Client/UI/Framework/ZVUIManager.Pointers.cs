using System.Numerics;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Scenes;
using Engine.UI.Pointers;

namespace Client.UI.Framework;

/// <summary>Tells scene cameras whether a touch belongs to the UI.</summary>
sealed partial class ZVUIManager
{
    static Vector2 _lastScreenPos;
    static bool _isOverUI;
    static Camera? _mapUGUICamera;

    /// <summary>Set by a click handler that handled a click in this frame. The root clears it in its late step.</summary>
    public static bool hasEventCurFrame { get; set; }

    public static IReadOnlyList<PointerEvent> PointerData => UIEvents.Pointers;

    /// <summary>The camera of the world map's UI; null while there is none.</summary>
    public static Camera? MapUGUICamera
    {
        get
        {
            if (_mapUGUICamera == null)
                _mapUGUICamera = Scene.Find("BaseCameraRoot/CameraContorl/BaseCamera/UGUICamera")?.Get<Camera>();
            return _mapUGUICamera;
        }
    }

    /// <summary>True from the moment a touch begins over the UI until all touches have ended. Ask it in every frame.</summary>
    public static bool IsOverUI()
    {
        if (Input.Touches.IsEmpty) _isOverUI = false;
        foreach (ref readonly var touch in Input.Touches)
            if (!_isOverUI && touch.Phase == TouchPhase.Began) _isOverUI = IsAnyPointerOverUI(countsMouse: touch.Finger == 0);
        return hasEventCurFrame || _isOverUI;
    }

    /// <summary>Also true while the window has no focus, so that the click which gives it back doesn't reach the scene.</summary>
    public static bool HasPointerDataOverUI() => IsAnyPointerOverUI(countsMouse: true);

    /// <summary>The same for one finger. Ask it as the finger comes down, since that decides to what it belongs.</summary>
    internal static bool IsFingerOverUI(int finger)
    {
        if (!UIEvents.HasFocus) return true;
        var pointers = PointerData;
        for (var i = 0; i < pointers.Count; i++)
            if (pointers[i].PointerId == finger) return IsOverUI(pointers[i]);
        return false;
    }

    static bool IsOverUI(PointerEvent pointer) =>
        pointer.EnterCamera != null && (pointer.EnterCamera == uiCamera || pointer.EnterCamera == MapUGUICamera)
        && (pointer.Entered != null || pointer.Pressed != null || pointer.Dragged != null);

    /// <param name="countsMouse">False when a finger comes down, since the mouse may be resting on some button meanwhile.</param>
    static bool IsAnyPointerOverUI(bool countsMouse)
    {
        if (!UIEvents.HasFocus) return true;
        var pointers = PointerData;
        for (var i = 0; i < pointers.Count; i++)
        {
            if (pointers[i].PointerId <= 0 && !countsMouse) continue;
            if (IsOverUI(pointers[i])) return true;
        }
        return false;
    }

    /// <summary>
    /// In a pointer's event, where that pointer is. Elsewhere where the first touch is, or where it was when this was last asked.
    /// </summary>
    public static Vector2 GetTouchScreenPos()
    {
        if (UIEvents.Current is { } pointer) _lastScreenPos = pointer.TruePosition;
        else if (!Input.Touches.IsEmpty) _lastScreenPos = Input.Touches[0].Position;
        return _lastScreenPos;
    }
}
