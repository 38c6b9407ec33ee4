namespace ZorvGame;

/// <summary>
/// Holds at most one pending timer of CFrameTimeMgr. Use it in objects that outlive a battle: each battle reuses the timer ids, so
/// cancelling by a stored id could hit somebody else's timer.
/// </summary>
sealed class FrameTimer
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
