/*
 * Answers cutscene requests by running the caller's callback before the call returns, so callers
 * must be ready for it beforehand.
 */
using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>The player of cutscenes. It plays none yet: each one is logged and ends at once.</summary>
sealed class TimelineManager : ServerSingleton<TimelineManager>
{
    public void PreloadSubtitlePanel(Action loadEndCallback) => loadEndCallback();

    public void PlayTimeLine(int id, Action? endCallback, bool isSLG)
    {
        Log.Info("fight", $"Cutscene {id} is skipped");
        endCallback?.Invoke();
    }

    /// <summary>
    /// Passes on startCallback, which therefore runs at once; endCallback is never called.
    /// </summary>
    public void PlayTimeLineByLua(int id, Vector3 position, Vector3 rotation, Action? endCallback, float startTime, bool isStartPause, Action? startCallback) =>
        PlayTimeLine(id, startCallback, isSLG: true);

    /// <summary>
    /// No cutscene stays open or paused, so these calls have no state to change.
    /// </summary>
    public void ContinueTimeline() { }
    public void OnGuideInfo(int guideId) { }
    public void CloseTimelineByLua(int id) { }
    public void CloseAllLuaTimeline() { }
    public void ReleaseTimeline() { }
    public void OnReload() { }
}
