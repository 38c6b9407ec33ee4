using System.Numerics;
using Client.Common;
using Client.Presentation;
using Client.UI.Facade;
using Engine.Objects;

namespace Client.City.Figures;

/// <summary>
/// The model of a flat figure. Its clips are named by state and direction, such as "walk_3". Five directions are drawn, and the other three
/// are shown by turning the child "position_root" round.
/// </summary>
sealed class NpcSpriteAnimation : Behaviour, INpcModel
{
    const float PlayingSpeed = 1.2f;

    // The clips' names by direction. They are built in advance, because a stopped figure sets its state in every frame.
    static readonly string[] s_idle = Clips("idle_"), s_walk = Clips("walk_"), s_collect = Clips("collect_"),
        s_cutDown = Clips("cut_down_"), s_explore = Clips("explore_");

    /// <summary>The value of m_direction for each direction of the Compass, from 1.</summary>
    static readonly int[] s_directions = [2, 3, 4, 5, -4, -3, -2, 1];

    /// <summary>1 to 5, or the negative of the direction that is mirrored; 0 until the figure first turns.</summary>
    int m_direction;
    WalkState m_state = WalkState.Idle;
    ZVSpriteAnimation? m_sprite_animation;
    Transform? pos_root;

    protected override void Awake()
    {
        m_sprite_animation = Util.GetOneWidget<ZVSpriteAnimation>(Transform);
        m_sprite_animation?.speed = PlayingSpeed;
        pos_root = ZVUI.FindTrans(Transform, "position_root", include_unactive: true);
    }

    protected override void OnEnable() => UpdateClip();

    public void OnStateChanged(WalkState state)
    {
        m_state = state;
        UpdateClip();
    }

    public void CheckDirection(Vector3 local_pos)
    {
        var way = local_pos - Transform.LocalPosition;
        m_direction = s_directions[Compass.DirectionOf(way.X, way.Z) - 1];
        UpdateClip();
    }

    public void SetAnimationSpeed(float speed) { }

    static string[] Clips(string prefix) => [.. Enumerable.Range(0, 6).Select(direction => prefix + direction)];

    void UpdateClip()
    {
        if (m_sprite_animation == null) return;
        var direction = Math.Abs(m_direction);
        var clip = m_state switch
        {
            WalkState.Idle => s_idle[direction],
            WalkState.Walk or WalkState.Run => s_walk[direction],
            WalkState.Collect => s_collect[direction],
            WalkState.CutDown => s_cutDown[direction],
            WalkState.Explore => s_explore[direction],
            _ => s_idle[0],
        };
        if (clip != m_sprite_animation.GetPlayingAnimation()) m_sprite_animation.Play(clip, 0);
        m_sprite_animation.Enabled = true;
        pos_root?.LocalEuler = new Vector3(0, m_direction < 1 ? 180 : 0, 0);
    }
}
