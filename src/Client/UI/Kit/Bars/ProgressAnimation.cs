using Client.Common;
using Engine.Frames;
using Engine.Objects;

namespace Client.UI.Kit.Bars;

/// <summary>Runs a slider up to an end value, after some laps from full back to empty, as for several new levels in a row.</summary>
sealed class ProgressAnimation : Behaviour
{
    [Setting] public KitSlider m_slider = null!;

    public Callback? onProgressAnimationChange, onProgressAnimationFinish;

    int m_exceed_count, m_cur_exceed_count;
    float m_end_slider = 1, m_speed = 1;

    public bool m_grow_done { get; private set; } = true;

    public void SetSpeed(int speed) => m_speed = speed;

    public void AddProgressAnimation(int end, int laps)
    {
        m_end_slider = Math.Clamp(end, 0, 1);
        m_exceed_count += laps;
        m_grow_done = false;
    }

    /// <summary>The owner calls this once a frame.</summary>
    public void ProgressGrowUp()
    {
        if (m_grow_done) return;
        m_slider.Value += m_speed * (float)Clock.Delta;
        if (m_cur_exceed_count < m_exceed_count)
        {
            if (m_slider.Value >= 1)
            {
                m_slider.Value = 0;
                m_cur_exceed_count++;
            }
        }
        else if (m_slider.Value >= m_end_slider)
        {
            m_slider.Value = m_end_slider;
            m_exceed_count = 0;
            m_cur_exceed_count = 0;
            m_grow_done = true;
            onProgressAnimationFinish?.Invoke();
        }
        onProgressAnimationChange?.Invoke();
    }
}
