using System.Numerics;
using Client.UI.Facade;
using Engine;
using Engine.Drawing;

namespace ZorvGame;

/// <summary>Works through the current timeline's rows in the event table, and pauses and continues it.</summary>
partial class TimelineManager
{
    /// <summary>The parameters of the fight-game event TimelineEvent.</summary>
    public const int ShowPhoneGuide = 1001, HidePhoneGuide = 1002, Continue = 1003;

    /// <summary>This timeline's events follow its own time. Those of all others count from the start of playing.</summary>
    const int FollowsDirector = 12021;

    const int RaisesEvent = 4;

    /// <summary>The actions of the column EventParams by their type. Each gets the number after the colon.</summary>
    static readonly Dictionary<int, Action<TimelineManager, int>> s_actions = new()
    {
        [1] = static (self, _) => self.PauseCurTimeline(false),
        [2] = static (_, chatId) => ChatMgr.Instance.ShowChat(chatId, EndTalk),
        [3] = static (_, isQuick) =>
        {
            if (isQuick is 0 or 1) MaskMgr.Instance.ShowFadeInEffect(null, isQuick == 1 ? 0.5f : 1);
        },
        [RaisesEvent] = static (_, eventId) => Bus.DispatchEvent(FG_GameEvent.TimelineEvent, eventId),
        [5] = static (_, resId) => GuideMgr.Instance.ShowGuideBtn(resId, Vector2.Zero, 0, 0),
        [6] = static (self, frame) => self.director!.Time = self.Frame2MilliSecond(frame) / 1000.0,
        [7] = static (self, resId) => self.ShowGuideAtMarker(resId),
        [8] = static (_, _) => MaskMgr.Instance.ShowFadeInEffect(null, 1),
        [9] = static (self, _) =>
        {
            self.PauseCurTimeline(false);
            self.ShowMainCity();
        },
        [10] = static (self, soundId) => self.PlayBGM(soundId, startPlay: true),
        [11] = static (self, soundId) => self.PlayBGM(soundId, startPlay: false),
        [12] = static (_, closes) => ChatMgr.Instance.SetCloseOnFinish(closes == 1),
        [13] = static (_, module) => LayoutMgr.Instance.OpenPanel((LogicModuleIndex)module),
        [14] = static (_, module) => LayoutMgr.Instance.ClosePanel((LogicModuleIndex)module),
    };

    public bool isPauseTimeline => _current.Events.IsPaused;

    public int Frame2MilliSecond(int frameDuration) => (int)MathF.Floor(frameDuration / TimelineFrameRate * 1000);

    void ResetTimelineEvent()
    {
        Cancel(ref _current.Events.tlCfgEventTimer);
        _current.Events = new TimelineEvents();
    }

    void RestartEvents()
    {
        ResetTimelineEvent();
        _current.Events.StartHandleEvent = true;
        HandleTimelineEvent();
    }

    /// <summary>Schedules the next event, unless one is pending or the timeline is paused.</summary>
    void HandleTimelineEvent()
    {
        var events = _current.Events;
        if (!events.StartHandleEvent || events.IsPaused || events.tlCfgEventTimer != NoTimer) return;
        var lastFrame = events.curTLEventData?.Duration ?? 0;
        var rows = CsvMgr.Instance.GetCsv<CsvTimelineEventCfg>(eAllCSV.eAC_CsvTimelineEventCfg).GetData(curTimelineID);
        events.curEventIndex++;
        events.curTLEventData = rows?.GetTLEventData(events.curEventIndex);
        if (events.curTLEventData is not { } next)
        {
            events.StartHandleEvent = false;
            return;
        }
        var seconds = curTimelineID == FollowsDirector ? Frame2MilliSecond(next.Duration) / 1000f - (float)(director?.Time ?? 0)
            : Frame2MilliSecond(next.Duration - lastFrame) / 1000f - events.Lateness;
        events.tlCfgEventTimer = Timers.RegisterEvent(seconds, OnTimelineEventExcute);
    }

    void OnTimelineEventExcute()
    {
        var events = _current.Events;
        var row = events.curTLEventData!;
        events.Lateness = Timers.GetEventData(events.tlCfgEventTimer) is { } due ? due.curTime - due.maxTime : 0;
        var lacksItsPrompt = false;
        foreach (var (type, param) in Pairs(row.EventParams))
        {
            var continues = events.Continues;
            ExecuteEvent(type, param);
            if (_current.Events != events) return;          // the action has ended or restarted the timeline
            lacksItsPrompt |= type != RaisesEvent && events.Continues != continues;
        }
        SetAnimatorTriggers(row.animatorTrigger);
        events.tlCfgEventTimer = NoTimer;

        // A missing chat line or guide button continues the timeline at once. If a later action of the row has
        // paused it, nothing else would continue it.
        if (lacksItsPrompt) ContinueTimeline();
        else HandleTimelineEvent();
    }

    /// <summary>
    /// Reads a list such as "1:0|2:17". What isn't a number reads as -1, and a piece without exactly one colon is left out.
    /// </summary>
    static IEnumerable<(int Kind, int Value)> Pairs(string list) =>
        from piece in list.Split('|')
        let parts = piece.Split(':')
        where parts.Length == 2
        select (CellText.AsInt(parts[0]) ?? -1, CellText.AsInt(parts[1]) ?? -1);

    /// <summary>Does nothing for an unknown type, or without a loaded timeline.</summary>
    public void ExecuteEvent(int type, int param)
    {
        if (director != null) s_actions.GetValueOrDefault(type)?.Invoke(this, param);
    }

    public void ShowMainCity()
    {
        MaskMgr.Instance.ShowFadeOutEffect(null, 1);
        PauseBattle(true, PauseHolder.Unnamed);
    }

    /// <summary>
    /// Closes a talk. The end of a battle's timeline resumes the battle, but a talk that outlasts it, or belongs to a script's timeline,
    /// has to do so itself.
    /// </summary>
    static void EndTalk()
    {
        if (!Instance.isPlaying) PauseBattle(false, PauseHolder.Talk);
    }

    void ShowGuideAtMarker(int resId)
    {
        var position = Vector2.Zero;
        var row = _current.Events.curTLEventData;
        if (row is { WorldPosIndex: not -1 and var index })
        {
            var path = "EventPosRoot/pos" + index;
            if (timeLineGo!.Transform.Find(path) is { } marker && timeLineGo.GetBelow<Camera>(activeOnly: false) is { } camera)
                position = GUIMgr.GetUIPosByWorldPos(marker.Position, camera);
            else Log.Error("fight", $"Timeline {curTimelineID} needs a camera and an object at '{path}' to place its guide button");
        }
        GuideMgr.Instance.ShowGuideBtn(resId, position, row?.timelineId ?? 0, row?.eventId ?? 0);
    }

    // ---- pausing

    /// <param name="isHide">Not used.</param>
    public void PauseCurTimeline(bool isHide)
    {
        if (director == null) return;
        director.Pause();
        MaskMgr.Instance.HideMask();
        PauseTimers(true);
    }

    public void ContinueTimeline()
    {
        if (timeLineGo == null || IsLoading) return;
        _current.Events.Continues++;
        timeLineGo.Active = true;
        if (director != null) director.Resume();
        PauseTimers(false);
    }

    /// <summary>Holds or releases the current timeline's end and its events.</summary>
    void PauseTimers(bool pause)
    {
        _current.Events.IsPaused = pause;
        PauseTimer(_current.Open?.tlEndEventTimer ?? NoTimer, pause);
        PauseTimer(_current.Events.tlCfgEventTimer, pause);
        HandleTimelineEvent();
    }

    static void PauseTimer(int timer, bool pause) => Timers.GetEventData(timer)?.isPause = pause;

    void OnTimelineEvent(object? obj)
    {
        if (obj is ShowPhoneGuide or HidePhoneGuide && timeLineGo != null)
        {
            if (ZVUI.FindTrans(timeLineGo.Transform, "PhoneGuide", true) is { } guide) guide.SceneObject.Active = obj is ShowPhoneGuide;
            else Log.Error("fight", $"Timeline {curTimelineID} got the event {obj}, but has no object \"PhoneGuide\"");
        }
        if (obj is HidePhoneGuide or Continue) ContinueTimeline();
    }

    // ---- animator triggers

    /// <summary>Takes a list such as "gate:open|guard:flee".</summary>
    void SetAnimatorTriggers(string triggers)
    {
        foreach (var piece in triggers.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (piece.Split(':') is [var node, var trigger, ..]) PlayAnimatorTrigger(node, trigger);
            else Log.Error("fight",
                $"The trigger '{piece}' of timeline {curTimelineID} is skipped: write it as object:trigger in CsvTimelineEventCfg");
        }
    }

    /// <summary>Sets the trigger on every animator of the current timeline whose object has this name.</summary>
    public void PlayAnimatorTrigger(string nodeName, string triggerName)
    {
        if (timeLineGo == null) return;
        if (_current.allAnimators == null)
        {
            _current.allAnimators = [];
            timeLineGo.GetAllBelow(_current.allAnimators, activeOnly: false);
        }
        foreach (var animator in _current.allAnimators)
            if (animator != null && animator.Name == nodeName) animator.SetTrigger(triggerName);
    }
}
