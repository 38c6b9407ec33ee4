using System.Numerics;
using Client.Common;
using Client.Presentation.Sounds;
using Client.UI.Facade;
using Engine.Animating;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;

namespace Client.City.Walkers;

/// <summary>
/// One decorative walker, on its model. It comes out of a building, then walks, idles and makes signs at random. After its rounds it walks
/// on until a route leads into an open building, and ends there. It is flat: it moves in x and y, and is mirrored by a half turn.
/// </summary>
sealed class MainCityPeopleCtl : Behaviour
{
    public enum WalkState { Walk = 1, Idle, SignAction, ClickAction }

    const string WALK_ANIM_NAME = "Walk", IDLE_ANIM_NAME = "Idle", SIGN_ANIM_NAME = "Sign", CLICK_ACTION_ANIM_NAME = "Feedback";
    const string ShowState = "Show", DisappearState = "Disappear", EmptyState = "Empty";
    const float CHANGE_NAV_POINT_THRESHOLD = 1, UnitsPerSecond = 50, DefaultClipSeconds = 2;

    /// <summary>The last direction of the Compass that has clips of its own. Those after it are mirrored.</summary>
    const int LastDrawnDirection = 5;

    static readonly string[] s_walk = Clips(WALK_ANIM_NAME), s_idle = Clips(IDLE_ANIM_NAME), s_sign = Clips(SIGN_ANIM_NAME);

    public int scene_id;
    public PathFinder pathFinder = null!;
    public string sound_name = "";

    Animator? m_model_animator;
    Callback<int, MainCityPeopleCtl>? m_callback;
    Action _sortByHeight = null!;
    Tween m_moving_tweener;
    float m_sign_action_time_limit, m_click_action_time_limit;
    bool is_showing, is_disappearing, m_has_in_real_walk, m_has_over_round;
    int m_tran_direction = 1, current_round_count, current_sign_action_count;
    double _stateEnd;

    // The route: its points, the last one passed, whether it leads into a building, and the numbers of its two ends.
    Vector3[] m_nav_point_list = [];
    int m_from_nav_point_index;
    bool find_build_path;
    int last_path_start_point_idx, path_end_point_idx;

    /// <summary>A factor on UnitsPerSecond.</summary>
    public float speed { get; set; } = 1;

    public float walk_time_limit { get; set; } = 10;
    public float stay_time { get; set; } = 4;

    /// <summary>Only stored.</summary>
    public float stay_time_after_sign_action { get; set; } = 2;

    /// <summary>The number of states before the walker heads for a building.</summary>
    public int round { get; set; } = 4;

    /// <summary>How many signs it makes in a row.</summary>
    public int sign_action_count { get; set; } = 1;

    public WalkState m_state { get; private set; } = WalkState.Idle;

    Vector3 m_to_nav_point => m_nav_point_list[m_from_nav_point_index + 1];

    public void SetEndListener(Callback<int, MainCityPeopleCtl>? callback) => m_callback = callback;

    /// <summary>Does what Awake would. A walker that is sent out while the city is hidden doesn't wake until the city shows.</summary>
    void FindModel()
    {
        m_model_animator = Util.GetOneWidget<Animator>(Transform);
        m_sign_action_time_limit = LengthOf(SIGN_ANIM_NAME);
        m_click_action_time_limit = LengthOf(CLICK_ACTION_ANIM_NAME);
        _sortByHeight = () => ZVUI.SetSortOrder(Transform, -(int)MathF.Floor(Transform.LocalPosition.Y));

        float LengthOf(string name) =>
            m_model_animator?.Controller?.Clips.LastOrDefault(clip => clip.Name.Contains(name, StringComparison.Ordinal))?.Length
                ?? DefaultClipSeconds;
    }

    /// <summary>Appears at a point of the graph, and sets out from there. Without a route from the point, it ends.</summary>
    public void Walk(int startPoint)
    {
        FindModel();
        path_end_point_idx = startPoint;
        last_path_start_point_idx = -1;
        Enabled = true;
        TakeNextRoute();
        if (is_disappearing) return;
        Relocate(0);
        is_showing = true;
        m_model_animator?.Play(ShowState);
    }

    /// <summary>Jumps to a point of the present route, and goes on from there. An index outside the route is ignored.</summary>
    public void Relocate(int navPointIndex)
    {
        if ((uint)navPointIndex >= (uint)m_nav_point_list.Length || is_disappearing) return;
        m_moving_tweener.Kill();
        Transform.LocalPosition = m_nav_point_list[navPointIndex];
        m_from_nav_point_index = navPointIndex;
        m_has_in_real_walk = false;
        _sortByHeight();
        CheckNewPath();
    }

    /// <summary>Ends the appearance, and starts walking without counting a round.</summary>
    public void BeginWalk()
    {
        is_showing = false;
        SetState(WalkState.Walk);
    }

    public void StartIdle() => BeginState(WalkState.Idle);

    public void StartSignAction() => BeginState(WalkState.SignAction);

    /// <summary>Like ClickAction, but silent.</summary>
    public void StartClickAction() => BeginState(WalkState.ClickAction);

    /// <summary>A walker that has done its rounds only walks.</summary>
    public WalkState RandomGetNextState()
    {
        if (m_has_over_round) return WalkState.Walk;
        return CityRandom.Between(1, 3) switch
        {
            1 => WalkState.Idle,
            2 => WalkState.Walk,
            _ => WalkState.SignAction,
        };
    }

    /// <summary>The reaction to a tap.</summary>
    public void ClickAction()
    {
        if (m_state == WalkState.ClickAction || is_disappearing) return;
        SoundManager.Play(sound_name, reset: true, loop: false, weak_bg_time: 0);
        StartClickAction();
    }

    protected override void Step()
    {
        if (is_disappearing)
        {
            if (!IsPlaying(DisappearState)) BeginTerminate();
            return;
        }
        if (is_showing)
        {
            if (IsPlaying(ShowState)) return;
            if (m_state == WalkState.ClickAction) is_showing = false;
            else BeginWalk();
        }
        if (m_model_animator?.Current().Name == EmptyState) SetAnimation();
        m_has_over_round |= current_round_count >= round;

        if (Clock.Time >= _stateEnd) BeginState(NextState());
        else if (m_state == WalkState.Walk) KeepWalking();
    }

    bool IsPlaying(string state) => m_model_animator?.Current() is { NormalizedTime: < 0.95f } current && current.Name == state;

    // ---- states

    WalkState NextState()
    {
        if (m_state == WalkState.SignAction && ++current_sign_action_count < sign_action_count) return WalkState.SignAction;
        current_sign_action_count = 0;
        return m_state == WalkState.ClickAction ? WalkState.Walk : RandomGetNextState();
    }

    void BeginState(WalkState state)
    {
        if (state != WalkState.ClickAction) current_round_count++;
        SetState(state);
    }

    void SetState(WalkState state)
    {
        m_moving_tweener.Kill();
        m_state = state;
        m_has_in_real_walk = false;
        _stateEnd = Clock.Time + state switch
        {
            WalkState.Walk => m_has_over_round ? double.PositiveInfinity : walk_time_limit,
            WalkState.Idle => stay_time,
            WalkState.SignAction => m_sign_action_time_limit,
            _ => m_click_action_time_limit,
        };
        if (state == WalkState.ClickAction) m_model_animator?.Play(CLICK_ACTION_ANIM_NAME);
        else SetAnimation();
    }

    static string[] Clips(string name) => [.. Enumerable.Range(0, LastDrawnDirection + 1).Select(direction => $"{name}_{direction}")];

    void SetAnimation()
    {
        var isMirrored = m_tran_direction > LastDrawnDirection;
        var drawn = isMirrored ? 2 * LastDrawnDirection - m_tran_direction : m_tran_direction;
        Transform.LocalEuler = new Vector3(0, isMirrored ? 180 : 0, 0);
        m_model_animator?.Enabled = true;
        m_model_animator?.Play(m_state switch
        {
            WalkState.Walk => s_walk[drawn],
            WalkState.Idle => s_idle[drawn],
            WalkState.SignAction => s_sign[drawn],
            _ => s_idle[0],
        });
    }

    // ---- moving

    void KeepWalking()
    {
        if (!m_has_in_real_walk) Move();
        m_has_in_real_walk = true;
        if (Vector3.Distance(Transform.LocalPosition, m_to_nav_point) < CHANGE_NAV_POINT_THRESHOLD) MoveToNextPoint();
    }

    void MoveToNextPoint()
    {
        m_from_nav_point_index++;
        CheckNewPath();
        if (!is_disappearing) Move();
    }

    /// <summary>At the end of its route, the walker goes into the building or takes the next route.</summary>
    void CheckNewPath()
    {
        if (m_from_nav_point_index + 1 < m_nav_point_list.Length) return;
        if (find_build_path) Terminate();
        else TakeNextRoute();
    }

    /// <summary>Takes a route from the end of the last one. If there is none, the walker disappears.</summary>
    void TakeNextRoute()
    {
        var start = path_end_point_idx;
        m_nav_point_list = pathFinder.GetPathList(InstanceId, start, last_path_start_point_idx, m_has_over_round, out find_build_path,
            out path_end_point_idx);
        last_path_start_point_idx = start;
        m_from_nav_point_index = 0;
        if (m_nav_point_list.Length < 2) Terminate();
    }

    void Move()
    {
        var way = m_to_nav_point - Transform.LocalPosition;
        m_moving_tweener.Kill();
        var seconds = way.Length() / speed / UnitsPerSecond;
        m_moving_tweener = Transform.TweenLocalPosition(m_to_nav_point, seconds).SetEase(Ease.Linear).OnUpdate(_sortByHeight);
        m_tran_direction = Compass.DirectionOf(way.X, way.Y);
        SetAnimation();
    }

    // ---- the end

    void Terminate()
    {
        is_disappearing = true;
        m_model_animator?.Play(DisappearState);
    }

    void BeginTerminate()
    {
        m_moving_tweener.Kill();
        m_has_over_round = false;
        is_showing = false;
        is_disappearing = false;
        find_build_path = false;
        m_state = WalkState.Idle;
        current_round_count = 0;
        current_sign_action_count = 0;
        _stateEnd = 0;
        pathFinder.RemoveObjOccupyPath(InstanceId);
        Transform.LocalPosition = MainCityPeopleResourceManager.Parking;
        Enabled = false;
        m_callback?.Invoke(scene_id, this);
    }
}
