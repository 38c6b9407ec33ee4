using System.Numerics;
using Client.UI.Facade;
using Engine;
using Engine.Animating;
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
        [2] = static (_, chatId) => ChatMgr.Instance.ShowChat(chatId, null),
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

    bool StartHandleEvent;
    int curEventIndex = -1;
    TLEventData? curTLEventData;
    int tlCfgEventTimer = NoTimer;      // set from scheduling an event until that has run
    float _lateness;                    // by how many seconds the last event's frame came too late
    int _continues;                     // counts the calls of ContinueTimeline
    List<Animator>? allAnimators;

    public bool isPauseTimeline { get; private set; }

    public int Frame2MilliSecond(int frameDuration) => (int)MathF.Floor(frameDuration / TimelineFrameRate * 1000);

    void ResetTimelineEvent()
    {
        Cancel(ref tlCfgEventTimer);
        StartHandleEvent = false;
        isPauseTimeline = false;
        curEventIndex = -1;
        curTLEventData = null;
        _lateness = 0;
    }

    void RestartEvents()
    {
        ResetTimelineEvent();
        StartHandleEvent = true;
        HandleTimelineEvent();
    }

    /// <summary>Schedules the next event, unless one is pending or the timeline is paused.</summary>
    void HandleTimelineEvent()
    {
        if (!StartHandleEvent || isPauseTimeline || tlCfgEventTimer != NoTimer) return;
        var lastFrame = curTLEventData?.Duration ?? 0;
        curTLEventData = CsvMgr.Instance.GetCsv<CsvTimelineEventCfg>(eAllCSV.eAC_CsvTimelineEventCfg).GetData(
            curTimelineID)?.GetTLEventData(++curEventIndex);
        if (curTLEventData is not { } next)
        {
            StartHandleEvent = false;
            return;
        }
        var seconds = curTimelineID == FollowsDirector ? Frame2MilliSecond(next.Duration) / 1000f - (float)(director?.Time ?? 0)
            : Frame2MilliSecond(next.Duration - lastFrame) / 1000f - _lateness;
        tlCfgEventTimer = Timers.RegisterEvent(seconds, OnTimelineEventExcute);
    }

    void OnTimelineEventExcute()
    {
        var (row, timer) = (curTLEventData!, tlCfgEventTimer);
        _lateness = Timers.GetEventData(timer) is { } due ? due.curTime - due.maxTime : 0;
        var lacksItsPrompt = false;
        foreach (var (type, param) in Pairs(row.EventParams))
        {
            var continues = _continues;
            ExecuteEvent(type, param);
            if (tlCfgEventTimer != timer) return;           // the action has ended or restarted the timeline
            lacksItsPrompt |= type != RaisesEvent && _continues != continues;
        }
        SetAnimatorTriggers(row.animatorTrigger);
        tlCfgEventTimer = NoTimer;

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
        PauseBattle(true);
    }

    void ShowGuideAtMarker(int resId)
    {
        var position = Vector2.Zero;
        if (curTLEventData is { WorldPosIndex: not -1 and var index })
        {
            var path = "EventPosRoot/pos" + index;
            if (timeLineGo!.Transform.Find(path) is { } marker && timeLineGo.GetBelow<Camera>(activeOnly: false) is { } camera)
                position = GUIMgr.GetUIPosByWorldPos(marker.Position, camera);
            else Log.Error("fight", $"Timeline {curTimelineID} needs a camera and an object at '{path}' to place its guide button");
        }
        GuideMgr.Instance.ShowGuideBtn(resId, position, curTLEventData?.timelineId ?? 0, curTLEventData?.eventId ?? 0);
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
        _continues++;
        timeLineGo.Active = true;
        if (director != null) director.Resume();
        PauseTimers(false);
    }

    /// <summary>Holds or releases the current timeline's end and its events.</summary>
    void PauseTimers(bool pause)
    {
        isPauseTimeline = pause;
        PauseTimer(CurrentScriptTimeline?.EndTimer ?? tlEndEventTimer, pause);
        PauseTimer(tlCfgEventTimer, pause);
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
        if (allAnimators == null) timeLineGo.GetAllBelow(allAnimators = [], activeOnly: false);
        foreach (var animator in allAnimators)
            if (animator != null && animator.Name == nodeName) animator.SetTrigger(triggerName);
    }
}
