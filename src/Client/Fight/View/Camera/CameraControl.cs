using Engine.Objects;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>Sits on the battle camera's parent and holds the curve along which the camera eases its move in a card battle.</summary>
sealed class CameraControl : Component
{
    [Setting] public AnimationCurve curve { get; set; } = new();
}
