using System.Numerics;
using Engine.Objects;
using Engine.Tweens;

namespace Client.Presentation;

/// <summary>Shakes its object's position, after the late steps and on scaled time.</summary>
sealed class CameraShake : Behaviour
{
    /// <summary>A shake lasts this many times the duration that was asked for.</summary>
    const float Stretch = 2.4f;

    /// <summary>Ends every tween of the transform first.</summary>
    public void Shake(float duration, float strength_x, float strength_y, float strength_z, int vibrato)
    {
        StopShake();
        Transform.TweenShake(duration * Stretch, new Vector3(strength_x, strength_y, strength_z), vibrato);
    }

    /// <summary>Ends every tween of the transform. The object stands where it would be without the shake.</summary>
    public void StopShake() => Tween.KillAllOf(Transform);
}
