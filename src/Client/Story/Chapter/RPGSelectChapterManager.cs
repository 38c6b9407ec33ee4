/*
 * Receives the scripts' messages and carries them out on the chapter map. OnMessage parses the
 * JSON and looks its "type" up in s_actions, whose entry reads the other fields and calls a method
 * of the manager. Awake finds the roots that the models and nodes are put under, and OnEnable
 * registers the listener. Step makes a resting monster repeat its victory action. Templates are
 * recorded in _loaded when they arrive, and Release unloads only those. Close stops listening,
 * kills the last tweens, destroys the objects and then releases their templates.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using Client.App;
using Client.Common;
using Client.Resources.Pools;
using Client.UI.Facade;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;
using ZorvGame;

namespace Client.Story.Chapter;

/// <summary>
/// The 3D map of a chapter: a chain of nodes with a hero and a monster. Scripts load the map below "scene_root", and then drive everything
/// with the message "RPGSelectChapter:allAction", whose parameter "str" is JSON with a "type".
/// </summary>
sealed partial class RPGSelectChapterManager : Behaviour
{
    const string Key = "RPGSelectChapter:allAction", Folder = "UI/Scene/RPGSelectChapter/";
    /// <summary>
    /// All durations are in seconds.
    /// </summary>
    const float TIME_MOVE = 0.6f, TIME_ROTATION = 0.15f, TIME_DOWN = 0.25f, TIME_SINK = 0.8f, TIME_SCALE = 0.35f,
        TIME_SCALE_X = 0.15f, TIME_UP = 0.4f;

    /// <summary>The heights from which models and nodes drop in.</summary>
    const float ROLE_UP_POS = 20, ROAD_UP_POS = 25;

    /// <summary>
    /// These numbers are the "type" values that scripts send, so changing one here breaks its
    /// senders. 10 and 19 have no action.
    /// </summary>
    const int Action_SceneResourceLoaded = 1;
    const int Action_LoadHero = 2, Action_SetHeroAction = 3, Action_SetHeroPos = 4, Action_MoveHeroToTargetPos = 5;
    const int Action_LoadMonster = 6, Action_SetMonsterPos = 7, Action_SetMonsterAction = 8, Action_RemoveMonster = 9;
    const int Action_SetPassAllHeroAndMonsterState = 11;
    const int Action_OpenNodeBehavior = 12, Action_UnopenNodeBehavior = 13, Action_RoadBehavior = 14;
    const int Action_BossInfoItemBehavior = 15, Action_ScaleStars = 16;
    const int Action_SetEffPos = 17, Action_LoadEff = 18;
    const int Action_CloseScene = 20, Action_UpdateBossInfoItem = 21, Action_Reward = 22, Action_Bubble = 23;

    /// <summary>
    /// The entries are static and get the manager as an argument, so one table serves every
    /// instance. A new action needs both a constant and an entry here.
    /// </summary>
    static readonly Dictionary<int, Action<RPGSelectChapterManager, ScriptRequest>> s_actions = new()
    {
        [Action_SceneResourceLoaded] = static (m, j) => m.SetUpChapter(j["chapter_id"].Int),
        [Action_LoadHero] = static (m, j) => m.LoadHero(j["name"].Text),
        [Action_SetHeroAction] = static (m, j) => Trigger(m.m_hero_trans, j["action"].Text),
        [Action_SetHeroPos] = static (m, j) => m.PlaceHero(Position(j), Position(j, "next_pos"), Flag(j, "needAnim")),
        [Action_MoveHeroToTargetPos] = static (m, j) => m.WalkHero(Position(j)),
        [Action_LoadMonster] = static (m, j) => m.LoadMonster(j["cardType"].Int, j["stage"].Int),
        [Action_SetMonsterPos] = static (m, j) => m.PlaceMonster(Position(j), Flag(j, "needAnim")),
        [Action_SetMonsterAction] = static (m, j) => m.SetMonsterAction(j["action"].Text),
        [Action_RemoveMonster] = static (m, _) => m.SinkMonster(),
        [Action_SetPassAllHeroAndMonsterState] = static (m, _) => m.RemoveModels(),
        [Action_OpenNodeBehavior] = static (m, j) => m.ShowOpenedNode(Node(j), Flag(j, "isShow"), Flag(j, "needAnim")),
        [Action_UnopenNodeBehavior] = static (m, j) => m.ShowClosedNode(Node(j), Flag(j, "isShow"), Flag(j, "needAnim")),
        [Action_RoadBehavior] = static (m, j) => m.ShowRoad(Node(j), Flag(j, "isShow"), Flag(j, "needAnim")),
        [Action_BossInfoItemBehavior] = static (m, j) => m.ShowBossCard(Node(j), Flag(j, "isShow"), Flag(j, "needAnim")),
        [Action_ScaleStars] = static (m, j) => m.Scale(m.Star(Node(j), j["starIndex"].Int), TIME_SCALE),
        [Action_SetEffPos] = static (m, j) => m._effectRoot.Position = Position(j),
        [Action_LoadEff] = static (m, j) => m.ShowEffect(Flag(j, "showEff")),
        [Action_CloseScene] = static (m, _) => m.Close(),
        [Action_UpdateBossInfoItem] = static (m, j) => m.UpdateBossCard(Node(j), j["star"].Int, j["boss_id"].Int),
        [Action_Reward] = static (m, j) => m.MapPart("map_bg_root/Chest").SceneObject.Active = Flag(j, "showEff"),
        [Action_Bubble] = static (m, j) => m.ShowBubble(j, Flag(j, "isShow")),
    };

    /// <summary>The templates, models and effects that have arrived. Releasing any other would be an error of its pool.</summary>
    readonly HashSet<string> _loaded = [];
    /// <summary>
    /// Set in Awake and used without a null check by the message handlers and load callbacks.
    /// </summary>
    Transform _sceneRoot = null!, _heroRoot = null!, _monsterRoot = null!, _effectRoot = null!, _bubbleRoot = null!;

    /// <summary>The last tween of each kind.</summary>
    Tween m_move_tweener, m_rotation_tweener, m_scale_tweener;

    protected override void Awake()
    {
        _sceneRoot = Require<Transform>("scene_root");
        _heroRoot = Require<Transform>("model_root/hero_model_root");
        _monsterRoot = Require<Transform>("model_root/monster_model_root");
        _effectRoot = Require<Transform>("model_root/eff_root");
        _bubbleRoot = Require<Transform>("model_root/bubble_root");
    }

    protected override void OnEnable()
    {
        // Removing an earlier registration first keeps a second enabling from adding the listener
        // twice.
        StopListening();
        MsgManager.AddListener(Key, (Callback<Hashtable>)OnMessage);
    }

    protected override void OnDestroy() => StopListening();

    protected override void Step()
    {
        // SetMonsterAction notes the time, so this repeats every 5 seconds, and an action sent by
        // a script starts the wait anew.
        if (is_res_loaded && m_monster_trans != null && Clock.Time - m_last_monster_time >= MonsterRestSeconds)
            SetMonsterAction(ANIM_VICTORY_STATE_NAME);
    }

    void StopListening()
    {
        // Delegates made from the same method and object compare equal, so this finds the one
        // registered in OnEnable. The check lets Close and OnDestroy both call this method.
        Callback<Hashtable> listener = OnMessage;
        if (Messenger.HasListener(Key, listener)) MsgManager.RemoveListener(Key, listener);
    }

    /// <summary>A mistake in the message is thrown, and so becomes the error of the script that sent it.</summary>
    void OnMessage(Hashtable table)
    {
        var json = ScriptRequest.Parse(table["str"] as string ?? "");
        // A type without an entry is ignored and doesn't throw.
        s_actions.GetValueOrDefault(json["type"].Int)?.Invoke(this, json);
    }

    void Close()
    {
        StopListening();
        m_move_tweener.Kill();
        m_rotation_tweener.Kill();
        m_scale_tweener.Kill();
        // Comes before the templates are released below, as does the destruction of the nodes, so
        // that no instance outlives its template.
        RemoveModels();
        ZVUI.DestroyAllChilds(_sceneRoot.SceneObject);
        _filled.Clear();
        is_res_loaded = false;
        // Paths that never arrived are skipped by Release, and so is the second mention of a boss
        // that is listed twice.
        foreach (var path in m_boss_id_list.Select(RoleCard).Concat([OpenedNode, ClosedBossNode, ClosedNode, Folder + MapName]))
            Release(path, ResMgr.UnLoadObject);
    }

    void Release(string name, Action<string> unload)
    {
        // Remove succeeds once per recorded name, so a template that arrived several times is
        // still unloaded only once.
        if (_loaded.Remove(name)) unload(name);
    }

    static int Node(ScriptRequest json) => json["nodeIndex"].Int;

    /// <summary>
    /// A flag that is missing counts as false, so nothing is animated or shown unless the script
    /// asks for it.
    /// </summary>
    static bool Flag(ScriptRequest json, string name) => json.Find(name)?.Bool ?? false;

    /// <summary>Reads "x,y,z", and lifts it onto the top of a node.</summary>
    static Vector3 Position(ScriptRequest json, string name = "target_pos")
    {
        const float lift = 0.2f;
        // "1,0,2" becomes (1, 0.2, 2). The invariant culture keeps "0.5" readable on systems that
        // write a decimal comma. Two or four numbers throw. "next_pos" is lifted equally, so the
        // heading between two positions is unaffected.
        var numbers = Array.ConvertAll(json[name].Text.Split(','), static part => float.Parse(part, CultureInfo.InvariantCulture));
        return numbers is [var x, var y, var z] ? new Vector3(x, y + lift, z) : throw new FormatException($"{name} must be \"x,y,z\"");
    }

    /// <summary>
    /// Hero and monster share this field, and each call overwrites it. To stop one model's
    /// movement, use Tween.KillAllOf on that model, as PlaceHero does.
    /// </summary>
    void Move(Transform item, Vector3 target, float seconds) => m_move_tweener = item.TweenPosition(target, seconds).SetEase(Ease.Linear);

    /// <summary>Lets an object come to a place from straight above or below.</summary>
    void MoveIn(Transform item, Vector3 place, float fromHeight, float seconds)
    {
        // Only the height changes: a place of (1, 0.2, 2) with fromHeight 20 starts at (1, 20, 2)
        // and comes straight down.
        item.Position = place with { Y = fromHeight };
        Move(item, place, seconds);
    }

    /// <summary>
    /// Grows from the current scale to full size, so an item must be shrunk beforehand for the
    /// change to be seen.
    /// </summary>
    void Scale(Transform item, float seconds) => m_scale_tweener = item.TweenScale(Vector3.One, seconds).SetEase(Ease.Linear);
}
