using Engine.Objects;
using Engine.Particles;

namespace Client.UI.Facade;

static partial class ZVUI
{
    /// <summary>Scales the sizes, speeds and shapes of the active emitters at and below the target, and removes their live particles.</summary>
    public static void ScaleParticles(float scale_ratio, Transform? trans, string? path)
    {
        if (GetTrans(trans, path) is not { } target)
        {
            ReportError("ScaleParticles trans null");
            return;
        }
        using var emitters = PooledList<ParticleEmitter>.Rent();
        target.SceneObject.GetAllBelow(emitters.Items);
        foreach (var emitter in emitters.Items)
        {
            emitter.StartSize *= scale_ratio;
            emitter.StartSpeed *= scale_ratio;
            emitter.Gravity *= scale_ratio;
            emitter.Angle *= scale_ratio;
            emitter.Radius *= scale_ratio;
            emitter.BoxSize *= scale_ratio;
            emitter.Clear();
        }
    }
}
