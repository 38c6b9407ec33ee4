using Engine.Objects;

namespace ZorvGame;

/// <summary>The battle camera's view from above.</summary>
sealed class TopDownCameraConfig
{
    [Setting] public float Height;
    [Setting] public float Distance;

    /// <summary>In degrees about the vertical axis.</summary>
    [Setting] public float RotateY;
}
