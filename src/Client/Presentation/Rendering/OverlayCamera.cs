using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>
/// Keeps the camera on its object in the base camera's stack, for templates that bring their own. To be drawn
/// below the UI, it needs a depth under 1.
/// </summary>
sealed class OverlayCamera : Behaviour
{
    Camera _camera = null!;

    protected override void Awake() => _camera = Require<Camera>();

    protected override void OnEnable() => URPBaseCamera.AddOverlayCamera(_camera);

    protected override void OnDisable() => URPBaseCamera.RemoveOverlayCamera(_camera);
}
