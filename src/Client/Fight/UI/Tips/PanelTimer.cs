namespace ZorvGame;

/// <summary>One frame timer at a time. Each battle gives the timers' ids out anew, so it cancels only the timer that it has started itself.</summary>
sealed class PanelTimer
{
    int _id;
    CFrameEvent? _timer;

    /// <summary>Replaces the pending timer.</summary>
    public void Start(int milliseconds, Action action)
    {
        Cancel();
        _id = CFrameTimeMgr.Instance.RegisterEvent(milliseconds, action);
        _timer = CFrameTimeMgr.Instance.GetEventData(_id);
    }

    public void Cancel()
    {
        if (_timer != null && CFrameTimeMgr.Instance.GetEventData(_id) == _timer) CFrameTimeMgr.Instance.UnRegisterEvent(_id);
        _timer = null;
    }
}
