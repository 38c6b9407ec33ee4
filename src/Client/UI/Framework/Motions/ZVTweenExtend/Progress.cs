/*
 * Interpolates between two fixed numbers and hands each result to a callback, which may be null.
 */
using Client.UI.Framework.Motions;

namespace ZVTweenExtend;

/// <summary>Reports a value on its way between two others, in every frame.</summary>
sealed class Progress : Motion
{
    readonly float m_from, m_to;
    readonly Action<float>? m_onProgress;

    Progress(float duration, float from, float to, Action<float>? onProgress) : base(new TimedPlan(duration))
    {
        m_from = from;
        m_to = to;
        m_onProgress = onProgress;
    }

    public static Progress Create(float duration, float fFromPercentage, float fToPercentage, Action<float>? onProgress) =>
        new(duration, fFromPercentage, fToPercentage, onProgress);

    /// <summary>
    /// Lerp doesn't clamp: with Back smoothing, a quarter of the way from 0 to 100 reports about
    /// -10.
    /// </summary>
    protected override void Apply(float progress) => m_onProgress?.Invoke(float.Lerp(m_from, m_to, progress));
}
