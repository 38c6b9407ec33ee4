using System.Numerics;
using Client.Tools.Records;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>What layout tools saved about a container. The client keeps these values and only sets the dirty flag.</summary>
sealed class RenderContainer : Behaviour
{
    [Setting] public string m_name = "", m_id = "";
    [Setting] public Vector2 m_margin, m_size;
    [Setting] public Vector4 m_border, m_padding;
    [Setting] public LayoutType m_layout_type;
    [Setting] public Anchor m_align, m_pivot;
    [Setting] public bool m_auto_width, m_auto_height, m_is_size_ingore_margin, m_is_child_ignore, m_is_dirty;

    protected override void OnEnable() => m_is_dirty = true;

    protected override void OnDisable() => m_is_dirty = true;
}
