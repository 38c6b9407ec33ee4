using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// The battle camera's view from above. Its pitch is 45 degrees, so the hero is in the middle when the
/// distance is the negative of the height.
/// </summary>
sealed class TopDownCameraConfig
{
    [Setting] public float CameraHeight;
    [Setting] public float CameraDistance;

    /// <summary>In degrees about the vertical axis.</summary>
    [Setting] public float RotationY;
}
