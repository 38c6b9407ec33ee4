using Client.UI.Framework.Older;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation;

/// <summary>Moves the global shader colour "GlobalColor" between two colours as a camera zooms.</summary>
sealed class ShaderGlobalColorCtl : Behaviour
{
    static float m_fov_min = 2, m_fov_max = 6;
    static Color m_fov_min_color = new(0.8f, 0.8f, 0.8f), m_fov_max_color = Color.White;

    [Setting] public Camera? m_camera;

    float m_last_fov, m_color_rate = 1;
    Color m_color = Color.White;

    /// <summary>Sets the range for all instances. It shows when a camera's field of view next changes.</summary>
    public static void InitGlobalColorConfig(float fov_min, float fov_max, string fov_min_color, string fov_max_color)
    {
        m_fov_min = fov_min;
        m_fov_max = fov_max;
        m_fov_min_color = UiUtil.IntToColor(fov_min_color);
        m_fov_max_color = UiUtil.IntToColor(fov_max_color);
    }

    protected override void FirstStep() => Globals.Values.SetColor("GlobalColor", m_color);

    protected override void Step()
    {
        if (m_camera == null || m_camera.FieldOfView == m_last_fov) return;
        m_last_fov = m_camera.FieldOfView;
        var rate = m_fov_min == m_fov_max ? 0 : Math.Clamp((m_last_fov - m_fov_min) / (m_fov_max - m_fov_min), 0, 1);
        if (rate == m_color_rate) return;
        m_color_rate = rate;
        m_color = Color.Lerp(m_fov_min_color, m_fov_max_color, rate);
        Globals.Values.SetColor("GlobalColor", m_color);
    }
}
