using System.Numerics;
using Client.Presentation.Quality;
using Client.UI.Facade;
using Engine;
using Engine.Animating.Timelines;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// The timelines that scripts play over the city. Several can be open at once, one for each id. They pause nothing and bind
/// nothing, and stay open after their end until a script closes them. Only the one that loaded last runs its table's events,
/// and none does during a battle timeline.
/// </summary>
partial class TimelineManager
{
    readonly OrderedDictionary<int, OpenTimeline> SLGTLList = [];
    Transform? _mainCityAxisParent;

    OpenTimeline? CurrentScriptTimeline => _current.isByLua ? _current.Open : null;

    /// <summary>Sets the object to which the positions of these timelines are relative. The second argument is not used.</summary>
    public void SetSLGTimelineRoot(Transform? mainCityAxisParent, Transform? battleAxisRoot) => _mainCityAxisParent = mainCityAxisParent;

    /// <summary>
    /// Opens a timeline, unless its id is open. The end callback is never called; the fight-game event TimelineEnd announces the end.
    /// </summary>
    /// <param name="startCallback">Called when the timeline has loaded and started.</param>
    public void PlayTimeLineByLua(int obj, Vector3 position, Vector3 rotation, Action? endCallback, float startTime, bool isStartPause,
        Action? startCallback)
    {
        if (SLGTLList.ContainsKey(obj) || FindRow(obj) is not { } row) return;
        var timeline = new OpenTimeline(row);
        if (!isPlaying) SetCurrent(new CurrentTimeline(obj, timeline, byLua: true));
        SLGTLList[obj] = timeline;
        timeline.myTLEntityId = CreateEntity(row, new EntityBaseInfo { m_vRotate = rotation }, entity =>
        {
            if (OnSLGTimelineLoad(timeline, entity, position) is not { } player) return;
            player.Time = startTime;
            if (isStartPause) PauseTimeline(obj);
            startCallback?.Invoke();
        });
    }

    TimelinePlayer? OnSLGTimelineLoad(OpenTimeline timeline, NewEntity entity, Vector3 position)
    {
        if (entity.m_object is not { } root) return null;           // the loader has logged why
        if (_mainCityAxisParent == null) Debuger.LogError("TimelineManager", "------>>>>_mainCityAxisParent = null!!!!!");
        entity.SetPos(_mainCityAxisParent == null ? Vector3.Zero : _mainCityAxisParent.ToWorld(position));
        foreach (var detail in ZVUI.GetAllTrans(root.Transform, "high")) detail.SceneObject.Active = DeviceManager.IsHighLevel();
        if (FindDirector(root) is not { } player) return null;
        if (timeline.Row.Index == GuidedTimeline) AfterGuideDelay(1, () => OnGuideInfo(FirstGuideStep));
        if (!isPlaying)
        {
            SetCurrent(new CurrentTimeline(timeline.Row.Index, timeline, byLua: true) { Root = root, Player = player });
            RestartEvents();
        }
        timeline.tlEndEventTimer = StartEndTimer(timeline.Row, player);
        timeline.Cameras = AddTLCameras(root, timeline.Row, isSLGTimeline);
        return player;
    }

    /// <summary>Activates the timeline's object and returns it. Null if the id isn't open or hasn't loaded.</summary>
    public SceneObject? ShowSLGTimeline(int id)
    {
        var root = SLGTLList.GetValueOrDefault(id)?.Object;
        root?.Active = true;
        return root;
    }

    public TimelinePlayer? GetDirectorByTimelineId(int timelineId) =>
        SLGTLList.GetValueOrDefault(timelineId)?.Object?.GetBelow<TimelinePlayer>(activeOnly: false);

    /// <summary>Returns false if the id isn't open or hasn't loaded.</summary>
    public bool PauseTimeline(int timelineId) => SetPaused(timelineId, true);

    public bool ContinueTimeline(int timelineId) => SetPaused(timelineId, false);

    bool SetPaused(int id, bool pause)
    {
        if (GetDirectorByTimelineId(id) is not { } player) return false;
        if (pause) player.Pause();
        else player.Resume();
        if (SLGTLList[id] == CurrentScriptTimeline) PauseTimers(pause);
        else PauseTimer(SLGTLList[id].tlEndEventTimer, pause);
        return true;
    }

    /// <summary>Plays the current timeline from this time in seconds. Its events and its end count anew, as if it started from 0.</summary>
    public void PlayCurTimelineFromTime(float startTime)
    {
        if (director == null || curCsvData == null || _current.Open is not { } timeline) return;
        Cancel(ref timeline.tlEndEventTimer);
        timeline.tlEndEventTimer = StartEndTimer(_current.isByLua ? timeline.Row : curCsvData, director);
        director.Time = startTime;
        director.Resume();
        RestartEvents();
    }

    // ---- closing

    public void CloseTimelineByLua(int obj) => ReleaseSLGTimeline(obj);

    /// <summary>Does nothing: the timelines that scripts have opened stay open until a script closes them.</summary>
    public void CloseAllLuaTimeline() { }

    /// <summary>Closes the scripts' timelines, and then the battle's.</summary>
    public void CloseAllTimeline()
    {
        foreach (var id in SLGTLList.Keys.ToArray()) ReleaseSLGTimeline(id);
        ReleaseTimeline();
    }

    void ReleaseSLGTimeline(int timelineId)
    {
        if (!SLGTLList.Remove(timelineId, out var timeline))
        {
            Log.Error("fight", "需要释放的SLGTimeline不存在");
            return;
        }
        RemoveTLCameras(timeline.Cameras);
        Cancel(ref timeline.tlEndEventTimer);
        EntityMgr.Instance.RemoveEntity(timeline.myTLEntityId, bCache: false);
        if (_current.isByLua && timelineId == curTimelineID) SetCurrent(new CurrentTimeline(0, null, byLua: true));
    }
}
