using System.Numerics;
using Client.Script;
using Engine;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// Lends monsters to a battle timeline and puts them back. Skipping a timeline only moves them to where it would have left them.
/// </summary>
partial class TimelineManager
{
    /// <summary>The screen is black from the first time to the second, counted from the request.</summary>
    const float DarkSeconds = 1, SkipSeconds = 2;

    /// <summary>The object for each bind row of the current timeline; null until it has loaded.</summary>
    public List<SceneObject?> LoadBindGos = [];

    /// <summary>Objects that scripts hand over in place of monsters, one for each bind row. The next timeline takes them.</summary>
    public List<SceneObject>? loadedObjectDic;

    readonly Dictionary<SceneObject, Transform?> loadedObjectParentDic = [];
    readonly List<CMonster> bindMonsters = [];

    /// <summary>The timers of the timelines that are being skipped.</summary>
    readonly List<int> _skips = [];

    void FillBindSlots(TimelineCsvData row)
    {
        LoadBindGos.Clear();
        LoadBindGos.AddRange(new SceneObject?[row.BindList.Count]);
        if (loadedObjectDic is { } given)
        {
            loadedObjectDic = null;
            foreach (var (slot, item) in given.Take(row.BindList.Count).Index())
            {
                if (item == null) continue;
                LoadBindGos[slot] = item;
                loadedObjectParentDic[item] = item.Transform.Parent;
                OnResLoad();
            }
            return;
        }
        foreach (var bind in row.BindList)
        {
            // A row without a monster never counts as loaded, so OnLoadTimedOut will end the timeline.
            if ((row.FreshMonster == 0 ? Create(bind, default, 0) : CMonsterMgr.GetMonster(bind.BindResId)) is not { } monster) continue;
            monster.m_AiMonster?.IsPause = true;
            bindMonsters.Add(monster);
            if (ModelOf(monster) != null) OnMonsterViewLoad(monster);
            else monster.onViewLoadEvent += OnMonsterViewLoad;
        }
    }

    static CMonster? Create(TLBindData bind, Vector2d position, int heading) =>
        CMapMgr.Get()?.CreateTimelineMonster(bind.BindResId, position, heading, length: CMonster.SpawnedSize, width: CMonster.SpawnedSize);

    static SceneObject? ModelOf(CMonster monster) => monster.m_mtBase?.GetEnt(0)?.m_object;

    /// <summary>Puts the monster's model into the first empty slot that names its id.</summary>
    public void OnMonsterViewLoad(CMonster monster)
    {
        if (!IsLoading) return;
        for (var slot = 0; slot < LoadBindGos.Count; slot++)
        {
            if (LoadBindGos[slot] != null || curCsvData!.BindList[slot].BindResId != monster.GetMonsterID()) continue;
            LoadBindGos[slot] = ModelOf(monster);
            break;
        }
        OnResLoad();
    }

    void BindTracks(TimelineCsvData row, TimelinePlayer player)
    {
        foreach (var track in player.Timeline?.Tracks ?? [])
        {
            var slot = row.BindList.FindIndex(bind => bind.BindingTrack == track.Name);
            if (slot < 0 || LoadBindGos[slot] is not { } item || !item.IsAlive()) continue;
            if (row.BindList[slot].ParentPath is { Length: > 0 } path)
            {
                if (timeLineGo!.Transform.Find(path) is { } parent)
                {
                    item.Transform.SetParent(parent);
                    item.Transform.LocalPosition = Vector3.Zero;
                    item.Transform.LocalRotation = Quaternion.Identity;
                }
                else Log.Error("fight", $"Timeline {row.Index} has no object at '{path}'; correct its ParentPath in CsvTimelineCfg");
            }
            if (item.GetBelow<Animator>(activeOnly: false) is { } animator) player.Bind(track.Name, animator.SceneObject);
        }
    }

    /// <summary>Must run before the frame ends, when the timeline's object takes its children with it.</summary>
    void ReturnBoundObjects(TimelineCsvData? row)
    {
        foreach (var monster in bindMonsters) monster.onViewLoadEvent -= OnMonsterViewLoad;
        if (CMapMgr.Get() is { } map)
        {
            foreach (var monster in bindMonsters)
                if (monster.Map == map) Return(monster, map, row);          // the others have gone with their battle
            AnnounceBoss(map, bindMonsters.Exists(static monster => monster.IsRealBoss()));
        }
        bindMonsters.Clear();
        foreach (var item in LoadBindGos)
        {
            if (item == null) continue;
            var parent = loadedObjectParentDic.GetValueOrDefault(item);
            item.Transform.SetParent(parent.OrNull());
        }
        loadedObjectParentDic.Clear();
    }

    void Return(CMonster monster, CMap map, TimelineCsvData? row)
    {
        monster.m_AiMonster?.IsPause = false;
        if (monster.m_mtBase?.GetEnt(0) is not { } entity)
        {
            var text = $"Monster{monster.GetMonsterID()}找不到Entity";
            ZVUtil.CBLog("error", text, null, false, false);
            Log.Error("fight", text);
            ZVUtil.OperateLog(text);
            ZVUtil.BuglyLog(text);
            return;
        }
        if (entity.m_object == null) return;
        var model = entity.m_object.Transform;
        var slot = LoadBindGos.IndexOf(entity.m_object);
        if (slot < 0 || row == null || row.BindList[slot].EndPos == Vector2.Zero) Place(monster, CMap.WorldPosToLogic(model.Position));
        else
        {
            Place(monster, EndOf(row.BindList[slot]));
            model.Position = map.ToWorldPos(monster.m_curPos);
            if (model.Parent is { } parent) model.LocalScale = Vector3.One / parent.WorldScale;
        }
        monster.m_dirPos = Vector2d.FromHeading((int)model.LocalEuler.Y);
    }

    /// <summary>
    /// The monster's end position in logic units. It is four times the table's cell, because TLBindData has doubled it already.
    /// </summary>
    static Vector2d EndOf(TLBindData bind) => new(2 * bind.EndPos.X, 2 * bind.EndPos.Y);

    static void Place(CMonster monster, Vector2d position)
    {
        monster.SetPos(position);
        monster.m_DefaultPos = monster.m_curPos;
        monster.m_mtBase?.SetTeleport(true);
    }

    static void AnnounceBoss(CMap map, bool hasBoss)
    {
        if (hasBoss) Notify(EnumFGNotifyLuaAction.action_play_push_map_camera_anim, 0);
        if (BattleTables.Map(map.m_sceneId) is { ShowBossHPByTL: true }) BattleOutput.Panels.ShowBossHP();
    }

    // ---- skipping

    /// <summary>
    /// Pauses the battle for two seconds, and puts the timeline's monsters at their end positions behind a black screen. A second one
    /// that is skipped meanwhile prolongs the dark.
    /// </summary>
    public void SkipTimelineWithMask(int timelineId)
    {
        PauseBattle(true, PauseHolder.SkippedCutscene);
        if (_skips.Count == 0) MaskMgr.Instance.ShowFadeInEffect(null, DarkSeconds);
        AfterSkipping(DarkSeconds, () =>
        {
            if (FindRow(timelineId) is { } row) PlaceAtEnd(row);
        });
        AfterSkipping(SkipSeconds, () =>
        {
            if (_skips.Count == 0)
            {
                MaskMgr.Instance.ShowFadeOutEffect(MaskMgr.Instance.HideMask, 0.1f);
                PauseBattle(false, PauseHolder.SkippedCutscene);
            }
            if (CMapMgr.Get() is { } map) AnnounceBoss(map, CMonsterMgr.GetBoss() != null);
        });
    }

    /// <summary>The action is dropped if the battle is left before it is due.</summary>
    void AfterSkipping(float seconds, Action action)
    {
        var timer = NoTimer;
        timer = Timers.RegisterEvent(seconds, () =>
        {
            _skips.Remove(timer);
            action();
        });
        _skips.Add(timer);
    }

    void EndSkips()
    {
        if (_skips.Count == 0) return;
        foreach (var timer in _skips) Timers.UnRegisterEvent(timer);
        _skips.Clear();
        MaskMgr.Instance.DropFade();
    }

    void PlaceAtEnd(TimelineCsvData row)
    {
        if (!isPlaying) curCsvData = row;
        foreach (var bind in row.BindList)
        {
            if (row.FreshMonster == 0) Create(bind, EndOf(bind), bind.CreatAngle);
            else if (bind.EndPos != Vector2.Zero && CMonsterMgr.GetMonster(bind.BindResId) is { } monster) Place(monster, EndOf(bind));
        }
        FireStartEvent(row);
    }
}
