using System.Numerics;

namespace ZorvGame;

/// <summary>
/// Where the logic has one entity of a view, in world units. The logic writes it once a logic frame; the view follows it.
/// </summary>
sealed class MtBaseMoveInfo
{
    public Vector3 m_pos;
    public Vector3 m_dir;

    /// <summary>World units a second.</summary>
    public float m_speed;

    /// <summary>The view is to jump to the position instead of moving there.</summary>
    public bool m_teleport;

    /// <summary>The object is sliding along a barrier.</summary>
    public bool m_isBarrier;

    /// <summary>By how many logic frames' distance the view may be off before it corrects itself.</summary>
    public int RepairFramesMin = 1;

    /// <summary>The logic frame of the view's last correction.</summary>
    public int FrameBlockIndex;
}
