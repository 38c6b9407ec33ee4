using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Engine.Particles;

/// <summary>
/// Draws the particles of the emitters at and below Source as part of the canvas, so that they keep their place among siblings, and masks
/// and group alpha act on them. A graphic has one texture: emitters with another than the first one's go on drawing themselves.
/// </summary>
public sealed class ParticleGraphic : Graphic
{
    readonly List<ParticleEmitter> _emitters = [];

    public ParticleGraphic() => RaycastTarget = false;

    /// <summary>Null means this object.</summary>
    [Setting] public Transform? Source { get; set; }

    /// <summary>Scales the particles and their distances from this object.</summary>
    [Setting] public float Scale { get; set; } = 1;

    public override Texture? MainTexture => _emitters is [var first, ..] ? TextureOf(first) : null;

    /// <summary>Looks for the emitters again.</summary>
    public void RefreshParticles()
    {
        ReleaseEmitters();
        if (!IsOn) return;
        (Source.OrNull() ?? Transform).SceneObject.GetAllBelow(_emitters, activeOnly: false);
        var texture = MainTexture;
        _emitters.RemoveAll(emitter => TextureOf(emitter) != texture);
        foreach (var emitter in _emitters) emitter.IsDrawnAsUI = true;
        SetBatchDirty();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        RefreshParticles();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ReleaseEmitters();
    }

    protected internal override void LateStep() => SetVerticesDirty();

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        foreach (var emitter in _emitters)
            if (emitter.IsOn) emitter.AddQuads(mesh, Transform, Scale, Color);
    }

    static Texture? TextureOf(ParticleEmitter emitter) => emitter.Sprite.OrNull()?.Texture;

    void ReleaseEmitters()
    {
        foreach (var emitter in _emitters) emitter.IsDrawnAsUI = false;
        _emitters.Clear();
    }
}
