using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>The layer and depth that an older window, or a scroll panel in it, was given.</summary>
sealed class CameraQueueObj
{
    /// <summary>The window and its camera; both null for a scroll panel.</summary>
    public Transform? m_uiwindow, m_camera;

    /// <summary>The object that asked; null if the request failed.</summary>
    public Transform? m_use_tran;

    public int m_camera_depth, m_layer;
    public bool m_is_static_depth;

    /// <summary>The depths above the window's own that are taken. Slot 0 is the window's camera.</summary>
    public readonly bool[] m_depth_use_list = [true, .. new bool[UICameraManeger.WINDOW_DEPTH - 1]];
}

/// <summary>A scroll panel that has a depth of its own, and its local x from before it was moved aside.</summary>
sealed record ScrollInfo(Transform m_trans, int m_depth, int m_layer, float m_parent_x_offset);
