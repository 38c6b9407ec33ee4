using System.Numerics;
using Client.Common;
using Client.Presentation.Rendering;
using Engine;
using Engine.Animating.Timelines;
using Engine.Drawing;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// Plays the cutscenes of the timeline table. This file has the battle's timeline, of which there is one at a time: it pauses the logic,
/// borrows monsters and gives them back. The other files have the table's events, subtitles and music, and the timelines that scripts open
/// over the city. All timers count scaled frame time, like the picture.
/// </summary>
sealed partial class TimelineManager : ServerSingleton<TimelineManager>
{
    /// <summary>The tables count frames at this rate.</summary>
    public const float TimelineFrameRate = 60;

    internal const int NoTimer = -1;
    const float LoadGuardSeconds = 5, EndlessSeconds = 100_000;
    const int CityCameraDepth = 4998;

    // Timelines of the prologue that are treated specially.
    const int PlaysOverRunningBattle = 1101, LeadsToCity = 1017;

    /// <summary>All files of this class act on this timeline. Only SetCurrent replaces it.</summary>
    CurrentTimeline _current = new(0, null, byLua: false);

    /// <summary>Hooks for scripts: after the request, when everything has loaded, and at the release. A reload removes them.</summary>
    public Callback? PlayTimeLineHandler, AllResLoadedHandler, ReleaseTimelineHandler;

    /// <summary>Asked before a level plays a timeline; false skips it.</summary>
    public Func<int, bool>? CheckShouldPlayTimelineHandler;

    readonly Dictionary<int, Resource?> _preloaded = [];
    bool _isReleasing;

    /// <summary>
    /// The battle's timeline plays over the city, so its cameras go to the city's stack. The timelines of scripts do as the last one did.
    /// </summary>
    bool isSLGTimeline;

    /// <summary>True from the request of a battle timeline until its release.</summary>
    public bool isPlaying { get; private set; }

    public TimelineCsvData? curCsvData
    {
        get => _current.Row;
        set => _current.Row = value;
    }

    public SceneObject? timeLineGo
    {
        get => _current.Root;
        set => _current.Root = value;
    }

    TimelinePlayer? director => _current.Player;

    int curTimelineID => _current.Id;

    bool IsLoading => isPlaying && director is null;

    /// <summary>Whether the battle's timeline keeps the head bars hidden.</summary>
    internal bool HidesHeads => isPlaying && curCsvData is { EnterHideHead: true };

    static CGameTimeMgr Timers => CGameTimeMgr.Instance;

    static FG_EventSystemMgr Bus => FG_EventSystemMgr.Instance;

    public int GetCurTimelineId() => curTimelineID;

    public override void Init() => RegisterListener();

    /// <summary>The reload has emptied the bus and ended the scripts, so their hooks, timelines and music go too.</summary>
    public void OnReload()
    {
        RegisterListener();
        PlayTimeLineHandler = null;
        AllResLoadedHandler = null;
        ReleaseTimelineHandler = null;
        CheckShouldPlayTimelineHandler = null;
        CloseAllTimeline();
        foreach (var soundId in BGMDic.Keys.ToArray()) PlayBGM(soundId, startPlay: false);
        foreach (var resource in _preloaded.Values) ResourceFactory.Instance.UnLoadResource(resource);
        _preloaded.Clear();
        UnloadSubtitlePanel();
    }

    public void RegisterListener()
    {
        Bus.AddListener(FG_GameEvent.PlayTimeline, PlayTimeLine);
        Bus.AddListener(FG_GameEvent.TimelineEnd, OnTimelineEnd);
        Bus.AddListener(FG_GameEvent.TimelineEvent, OnTimelineEvent);
    }

    // ---- requests

    /// <summary>Loads the timeline's resource ahead of time. It stays loaded until the timeline has played.</summary>
    public void PreloadTimelineAssset(int timelineId)
    {
        if (FindRow(timelineId) is { } row && !_preloaded.ContainsKey(timelineId))
            _preloaded[timelineId] = ResourceFactory.Instance.LoadResource(row.TimelineResId, null);
    }

    /// <summary>
    /// A level's request: plays the timeline of this id unless the scripts skip it, and tells them that it has been seen.
    /// </summary>
    public void PlayTimeLine(object? obj)
    {
        var id = CellText.ToInt(obj?.ToString() ?? "");
        // A failing hook counts as a yes: an exception here would stop the level's events.
        if (!CheckShouldPlayTimelineHandler.AskOr(true, id, static (hook, id) => hook(id)))
        {
            SkipTimelineWithMask(id);
            return;
        }
        PlayTimeLine(id, null, isSLG: false);
        Notify(EnumFGNotifyLuaAction.action_set_has_played_timeline, id);
    }

    /// <summary>While another battle timeline plays, the request is dropped together with its callback.</summary>
    public void PlayTimeLine(int obj, Action? endCallback, bool isSLG) => Play(obj, new EntityBaseInfo(), endCallback, isSLG, 0, false);

    /// <param name="startTime">In seconds. A start frame in the timeline's row wins over it.</param>
    /// <param name="isStartPause">The timeline waits for ContinueTimeline.</param>
    public void PlayTimeLine(int id, Vector3 position, Vector3 rotation, Vector3 scale, Action? endCallback, float startTime,
        bool isStartPause) =>
        Play(id, new EntityBaseInfo { m_vPos = position, m_vRotate = rotation, m_vScale = scale }, endCallback, isSLG: false,
            startTime, isStartPause);

    void Play(int id, EntityBaseInfo placement, Action? endCallback, bool isSLG, float startTime, bool isStartPause)
    {
        if (isPlaying) return;
        if (FindRow(id) is not { } row)
        {
            endCallback?.Invoke();
            return;
        }
        var timeline = new OpenTimeline(row);
        SetCurrent(new CurrentTimeline(id, timeline, byLua: false)
        {
            EndCallback = endCallback,
            StartTime = startTime,
            IsStartPause = isStartPause,
            NeedLoadResCount = row.BindList.Count + 1,
        });
        isPlaying = true;
        isSLGTimeline = isSLG;
        ShowLeaveBtn(false);
        if (id != PlaysOverRunningBattle) PauseBattle(true, PauseHolder.Cutscene);
        if (row.EnterBlackMask) MaskMgr.Instance.ShowBlackMask();
        if (row.EnterHideHead) ShowHeads(false);
        _current.tlLoadErrTimer = Timers.RegisterEvent(LoadGuardSeconds, OnLoadTimedOut);
        timeline.myTLEntityId = CreateEntity(row, placement, OnEntityTimelineLoad);
        FillBindSlots(row);
        FireStartEvent(row);
        PlayTimeLineHandler.CallAll();
    }

    void SetCurrent(CurrentTimeline timeline)
    {
        ResetTimelineEvent();
        _current = timeline;
    }

    int CreateEntity(TimelineCsvData row, EntityBaseInfo info, Action<NewEntity> loaded)
    {
        info.m_resID = row.TimelineResId;
        info.m_ilayer = Math.Abs(row.Layer);
        var handle = EntityMgr.Instance.CreateEntity(eEntityType.eNone, info, loaded);
        if (_preloaded.Remove(row.Index, out var resource)) ResourceFactory.Instance.UnLoadResource(resource);
        return handle;
    }

    // ---- loading

    void OnEntityTimelineLoad(NewEntity entity)
    {
        entity.SetResUnloadAtOnce(true);
        timeLineGo = entity.m_object;
        if (timeLineGo == null)
        {
            ReleaseTimeline();          // the loader has logged why
            return;
        }
        timeLineGo.Active = false;
        OnResLoad();
    }

    /// <summary>Counts one finished load. Scripts that load a bound object themselves call it too.</summary>
    public void OnResLoad()
    {
        if (!IsLoading) return;
        _current.LoadedResCount++;
        if (_current.LoadedResCount >= _current.NeedLoadResCount) OnResAllLoadFinish();
    }

    void OnLoadTimedOut()
    {
        Log.Warning("fight",
            $"Timeline {curTimelineID} is given up: only {_current.LoadedResCount} of its {_current.NeedLoadResCount} objects have "
                + $"come in {LoadGuardSeconds} s");
        ReleaseTimeline();
    }

    void OnResAllLoadFinish()
    {
        if (timeLineGo == null || _current.Open is not { } timeline) return;
        var row = curCsvData!;
        _current.Player = FindDirector(timeLineGo);
        if (director is not { } player)
        {
            ReleaseTimeline();
            return;
        }
        Cancel(ref _current.tlLoadErrTimer);
        timeline.tlEndEventTimer = StartEndTimer(row, player);
        timeline.Cameras = AddTLCameras(timeLineGo, row, isSLGTimeline);
        BindTracks(row, player);
        timeLineGo.Active = true;
        if (row.StartTime > 0) player.Time = row.StartTime / TimelineFrameRate;
        else if (_current.StartTime > 0) player.Time = _current.StartTime;
        if (row.EnterBlackMask) MaskMgr.Instance.ShowFadeOutEffect(null, 1);
        StartShowSubTitle(curTimelineID);
        HandleTimelineBGM(row.BGMParam, startPlay: true);
        AllResLoadedHandler.CallAll();
        if (!ReferenceEquals(director, player)) return;         // the hook has released it
        _current.Events.StartHandleEvent = true;
        if (_current.IsStartPause) PauseCurTimeline(false);
        else ContinueTimeline();
    }

    static TimelinePlayer? FindDirector(SceneObject root)
    {
        var player = root.GetBelow<TimelinePlayer>(activeOnly: false);
        if (player == null) Log.Error("fight", $"The timeline object '{root.Name}' can't play: give it a TimelinePlayer");
        return player;
    }

    /// <summary>Starts the timer that ends the timeline. It runs for the full length, even if playback starts in the middle.</summary>
    static int StartEndTimer(TimelineCsvData row, TimelinePlayer player) =>
        Timers.RegisterEvent(row.Duration == -1 ? EndlessSeconds : player.Duration,
            () => Bus.DispatchEvent(FG_GameEvent.TimelineEnd, row.Index));

    static Camera[] AddTLCameras(SceneObject root, TimelineCsvData row, bool overCity)
    {
        List<Camera> found = [];
        root.GetAllBelow(found, activeOnly: false);
        Camera[] cameras = [.. found];
        if (!overCity) CameraMgr.Instance.AddOverlayCamera(OverlayCameraType.Timeline, cameras);
        foreach (var camera in cameras)
        {
            camera.CullingMask = row.CamCullMask;
            camera.LeastAspect = CameraMgr.Instance.m_cam.LeastAspect;
            if (!overCity) continue;
            camera.Depth = CityCameraDepth;
            URPBaseCamera.AddOverlayCamera(camera);
        }
        return cameras;
    }

    /// <summary>Battle and city share one camera stack, so it doesn't matter through which of them the cameras were added.</summary>
    static void RemoveTLCameras(Camera[] cameras) => CameraMgr.Instance.RemoveOverlayCamera(OverlayCameraType.Timeline, cameras);

    // ---- the end

    void OnTimelineEnd(object? obj)
    {
        if (obj is not int id || id == curTimelineID || !SLGTLList.ContainsKey(id)) ReleaseTimeline();
    }

    /// <summary>Ends the battle's timeline, if there is one. The argument is not used.</summary>
    public void ReleaseTimeline(object? obj = null)
    {
        if (!isPlaying || _isReleasing) return;
        var row = curCsvData;
        var hasLoaded = timeLineGo != null;
        var ended = _current;
        _isReleasing = true;
        try
        {
            PauseBattle(false, ChatMgr.Instance.IsTalking ? PauseHolder.Cutscene : PauseHolder.Cutscene | PauseHolder.Talk);
            RemoveTLCameras(ended.Open!.Cameras);
            if (director != null) director.Stop();          // gives the monsters' animators back
            EntityMgr.Instance.RemoveEntity(ended.Open.myTLEntityId, bCache: false);
            ReturnBoundObjects(row);
            ReleaseTimelineHandler.CallAll();
            if (hasLoaded && curTimelineID == LeadsToCity)
            {
                CGlobalCommonMgr.SwitchGameScene(isSLG: true);
                Notify(EnumFGNotifyLuaAction.action_guidetolua, 170);
            }
        }
        finally
        {
            // Only now, because a hook that plays the timeline from another time starts its end timer anew.
            Cancel(ref ended.tlLoadErrTimer);
            Cancel(ref ended.Open!.tlEndEventTimer);
            LoadBindGos.Clear();
            isPlaying = false;
            _isReleasing = false;
            SetCurrent(new CurrentTimeline(0, null, byLua: false));
        }
        StopShowSubTitle();
        ShowLeaveBtn(true);
        MaskMgr.Instance.HideMask();
        if (row != null)
        {
            HandleTimelineBGM(row.BGMParam, startPlay: false);
            if (row.EnterHideHead) ShowHeads(true);
            if (row.EndChatIndex != 0) ChatMgr.Instance.ShowChat(row.EndChatIndex, static () => PauseBattle(false, PauseHolder.Talk));
        }
        ended.EndCallback.CallAll("the timeline's end");
    }

    /// <summary>
    /// Ends what the level has shown: its timeline, the talk, the guide button, and the dark of a skipped timeline. What belongs to a
    /// timeline over the city goes on.
    /// </summary>
    internal void ForgetBattle()
    {
        EndSkips();
        if (isPlaying && isSLGTimeline) return;
        ReleaseTimeline();
        if (CurrentScriptTimeline != null) return;
        ChatMgr.Instance.DropLine();
        GuideMgr.Instance.DropButtons();
    }

    /// <summary>Pauses a battle that has just been started for what a script shows. Timelines over the city pause no battle.</summary>
    internal void HoldNewBattle()
    {
        if (isPlaying ? isSLGTimeline : CurrentScriptTimeline != null) return;
        if (isPlaying && curTimelineID != PlaysOverRunningBattle) PauseBattle(true, PauseHolder.Cutscene);
        if (ChatMgr.Instance.IsTalking) PauseBattle(true, PauseHolder.Talk);
        if (_skips.Count > 0) PauseBattle(true, PauseHolder.SkippedCutscene);
    }

    // ---- helpers

    /// <summary>For an unknown id, this logs it together with the ids that the table has.</summary>
    static TimelineCsvData? FindRow(int id)
    {
        var table = CsvMgr.Instance.GetCsv<CsvTimelineCfg>(eAllCSV.eAC_CsvTimelineCfg);
        if (table.GetData(id) is { } row) return row;
        Log.Error("fight", "------------------>>>>>csv null!!!! timeline_id: " + id);
        foreach (var known in table.m_dicData.Keys) Log.Error("fight", "------------->>>>have timeline_id: " + known);
        return null;
    }

    static void FireStartEvent(TimelineCsvData row)
    {
        if (row.StartEvent != 0)
            GameEventMgr.Instance.TriggerGameEventsByEventIds(GameEventMgr.GenerateEventIndex(), 0, [row.StartEvent], null);
    }

    static void Cancel(ref int timer)
    {
        Timers.UnRegisterEvent(timer);
        timer = NoTimer;
    }

    static void PauseBattle(bool pause, PauseHolder holder) =>
        GameServerManager.Instance.PauseOrResume(pause, isForce: false, holder);

    static void Notify(EnumFGNotifyLuaAction action, int number) =>
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, action, number.ToString());

    static void ShowLeaveBtn(bool show) => BattleControlModule.Current?.m_ui?.ShowLeaveBtn(show);

    /// <summary>The end of a timeline only shows them if their panel is still open.</summary>
    static void ShowHeads(bool show)
    {
        if (HeadModule.Current is { } heads) heads.SetPanelActive(show && heads.m_ViewShowStatus);
    }
}
