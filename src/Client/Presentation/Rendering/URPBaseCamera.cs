using Client.UI.Framework;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>
/// Sits on the client's one base camera, and owns its stack: every other camera on the screen is an overlay in it.
/// Until one has woken, the stack operations do nothing.
/// </summary>
sealed class URPBaseCamera : Behaviour
{
    const int OverlayType = 1;

    static URPBaseCamera? _instance;

    Camera _baseCam = null!;

    static List<Camera>? Stack => GetInstance()?._baseCam.Overlays;

    /// <summary>The one that woke last.</summary>
    public static URPBaseCamera? GetInstance() => _instance.OrNull();

    public Camera GetCamera() => _baseCam;

    public static void AddOverlayCamera(Camera camera)
    {
        if (Stack is not { } stack) return;
        camera.IsOverlay = true;
        if (!stack.Contains(camera)) stack.Add(camera);
        UpdateOverlayCamera();
    }

    /// <summary>The UI camera can't be removed. A removed camera stays an overlay, so it draws nothing.</summary>
    public static void RemoveOverlayCamera(Camera camera)
    {
        if (camera != ZVUIManager.uiCamera) Stack?.Remove(camera);
    }

    /// <summary>Drops destroyed cameras, and sorts the stack by depth. Cameras of equal depth keep their order.</summary>
    public static void UpdateOverlayCamera()
    {
        if (Stack is not { } stack) return;
        var sorted = stack.Where(camera => camera.IsAlive()).OrderBy(camera => camera.Depth).ToArray();
        stack.Clear();
        stack.AddRange(sorted);
    }

    /// <summary>The type is 0 for a base camera, 1 for an overlay.</summary>
    public static void SetCameraRenderType(Camera camera, int renderType) => camera.IsOverlay = renderType == OverlayType;

    protected override void Awake()
    {
        _baseCam = Require<Camera>();
        _instance = this;
    }
}
