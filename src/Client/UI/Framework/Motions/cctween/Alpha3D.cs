using Engine.Drawing;
using Engine.Objects;

namespace cctween;

/// <summary>Fades the colour of renderers, on private copies of their materials. Inactive children are left alone.</summary>
sealed class Alpha3D(float duration, float from, float to, bool includeChild) : Motion(duration)
{
    static readonly ValueId s_color = "_Color";

    /// <summary>Collected at the first start only.</summary>
    List<Renderer>? m_renders;

    protected override bool IsDoneAfterStop => false;

    protected override void Begin(Transform target)
    {
        if (m_renders is null)
        {
            m_renders = [];
            if (includeChild) target.SceneObject.GetAllBelow(m_renders);
            else target.SceneObject.GetAll(m_renders);
        }
        Apply(0);
    }

    protected override void Apply(float progress)
    {
        if (m_renders is null) return;
        foreach (var renderer in m_renders)
        {
            for (var slot = 0; renderer != null && renderer.MaterialAt(slot) is { } material; slot++)
                material.Values.SetVector(s_color, material.Get(s_color).Vector with { W = float.Lerp(from, to, progress) });
        }
    }
}
