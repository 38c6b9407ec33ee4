using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Small;

/// <summary>Tells an emitter's material the rectangle of the mask above it, for shaders that clip by "_ClipRect".</summary>
sealed class ParticleMask : Behaviour
{
    RectMask? mask;
    Material? mt;
    UIScrollRect? _scroll;

    public static void AddParticleMask(SceneObject obj)
    {
        foreach (var emitter in new Each<ParticleEmitter>(obj.Transform, Reach.Active)) emitter.SceneObject.GetOrAdd<ParticleMask>();
    }

    protected override void FirstStep()
    {
        mt = Get<ParticleEmitter>()?.Material;
        mask = SceneObject.GetAbove<RectMask>();
        _scroll = SceneObject.GetAbove<UIScrollRect>();
        _scroll?.ValueChanged += OnScroll;
        UpdateClip();
    }

    protected override void OnDestroy() => _scroll?.ValueChanged -= OnScroll;

    void OnScroll(Vector2 position) => UpdateClip();

    public void UpdateClip()
    {
        if (mask != null && mt != null) mt.Values.SetVector("_ClipRect", ZVUINew.CalcClipArea(mask));
    }
}
