using Engine.Objects;
using Engine.UI.Meshes;

namespace cctween;

/// <summary>Fades graphics, inactive ones too. It sets their alpha factor, so the alpha of their own colour still counts.</summary>
sealed class Alpha2D(float duration, float from, float to, bool includeChild) : Motion(duration)
{
    /// <summary>Collected at the first start only.</summary>
    List<Graphic>? m_renders;

    protected override bool IsDoneAfterStop => false;

    protected override void Begin(Transform target)
    {
        if (m_renders is null)
        {
            m_renders = [];
            if (includeChild) target.SceneObject.GetAllBelow(m_renders, activeOnly: false);
            else target.SceneObject.GetAll(m_renders);
        }
        Apply(0);
    }

    protected override void Apply(float progress)
    {
        if (m_renders is null) return;
        foreach (var graphic in m_renders)
            if (graphic != null) graphic.Alpha = float.Lerp(from, to, progress);
    }
}
