using Client.Common;
using Engine;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Client.Presentation;

/// <summary>
/// Plays named clips of sprites on its object's sprite renderer, on scaled time. In circle mode it plays a list of clips in turn, for ever.
/// It advances by at most one sprite in a frame, and doesn't catch up on late ones.
/// </summary>
sealed class ZVSpriteAnimation : Behaviour
{
    /// <summary>One clip.</summary>
    public sealed class SpriteArray
    {
        public Sprite[] sprites = [];
        public bool loop;
        public int fps;
    }

    /// <summary>The names of the clips in allSprites, in the same order. They are read once, when the first clip is needed.</summary>
    [Setting] public string[] clipNames = [];

    [Setting] public SpriteArray[] allSprites = [];

    /// <summary>Plays when the component wakes.</summary>
    [Setting] public string defaultClipName = "";

    Dictionary<string, int>? m_name_index_dict;
    SpriteRenderer? m_sprite_renderer;

    // The clip that plays.
    string? m_cur_anim_name;
    Sprite[] m_cur_sprites = [];
    bool m_cur_looped, m_play_end = true;
    int m_sprite_index, m_original_fps, m_fps;
    double m_shown_time;            // when the present sprite came
    float m_speed = 1;
    Callback? m_play_end_callback;

    string[] m_circle_anim = [];
    int m_cur_circle_anim_index;
    bool m_is_play_circle_anim;

    /// <summary>
    /// Follows from the present speed, so that a speed which changes in every frame doesn't put the next sprite off for ever.
    /// </summary>
    double m_next_frame_time => TimeAfter(m_shown_time);

    /// <summary>Multiplies the clip's frame rate; the product is rounded down, and 0 freezes the clip.</summary>
    public float speed
    {
        get => m_speed;
        set
        {
            m_speed = value;
            m_fps = (int)MathF.Floor(m_original_fps * value);
        }
    }

    /// <summary>Starts a clip. An unknown name stops the animation on its current sprite.</summary>
    /// <param name="play_end_callback">Called once, after the last sprite. With a callback, a looped clip plays only once.</param>
    public void Play(string name, float normalizedTime = float.NegativeInfinity, Callback? play_end_callback = null,
        bool stop_circle_anim = true)
    {
        var clip = Find(name);
        if (stop_circle_anim || clip == null) m_is_play_circle_anim = false;
        m_cur_anim_name = clip == null ? null : name;
        m_play_end = clip == null;
        if (clip == null) return;
        m_cur_sprites = clip.sprites;
        m_cur_looped = clip.loop;
        m_original_fps = clip.fps;
        m_play_end_callback = play_end_callback;
        m_fps = (int)MathF.Floor(m_speed * clip.fps);
        Show(normalizedTime > 0 ? (int)MathF.Floor(m_cur_sprites.Length * normalizedTime) : 0);
    }

    /// <summary>In seconds at speed 1; 0 for an unknown name.</summary>
    public float GetLength(string name) => Find(name) is { } clip ? GetLengthByFrameCount(clip.fps, clip.sprites.Length) : 0;

    public float GetLengthByFrameCount(int fps, int frame_count) => (float)frame_count / fps;

    public string? GetPlayingAnimation() => m_cur_anim_name;

    /// <summary>Wraps a value into the range from 0 to max - 1; 0 if that is empty.</summary>
    public static int RepeatIndex(int val, int max) => max < 1 ? 0 : (val % max + max) % max;

    /// <summary>The scaled time at which a sprite that is shown now has been shown long enough.</summary>
    public double NextFrameTime() => TimeAfter(Clock.Time);

    double TimeAfter(double shown) => m_fps > 0 ? shown + 1.0 / m_fps : double.PositiveInfinity;

    /// <summary>Sets the list for PlayCircleAnim. An empty list ends circle mode.</summary>
    public void SetCircleAnim(string[]? names)
    {
        m_circle_anim = names ?? [];
        if (m_circle_anim.Length == 0) m_is_play_circle_anim = false;
    }

    /// <param name="cur_index">The clip to begin with, counted from 1.</param>
    public void PlayCircleAnim(int cur_index, float normalizedTime = float.NegativeInfinity)
    {
        m_is_play_circle_anim = m_circle_anim.Length > 0;
        if (m_is_play_circle_anim) PlayInCircle(Math.Max(cur_index - 1, 0), normalizedTime);
        else
        {
            Log.Error("scene", Name + " not set circleanim");
            Play(defaultClipName);
        }
    }

    protected override void Awake()
    {
        if (m_name_index_dict == null && !string.IsNullOrEmpty(defaultClipName)) Play(defaultClipName);
    }

    protected override void Step()
    {
        if (m_play_end || Clock.Time <= m_next_frame_time) return;
        if (m_sprite_index < m_cur_sprites.Length - 1 || m_cur_looped && m_play_end_callback == null && !m_is_play_circle_anim)
        {
            Show(m_sprite_index + 1);
            return;
        }
        var callback = m_play_end_callback;
        m_play_end = true;
        m_cur_anim_name = null;
        m_play_end_callback = null;
        callback.CallAll(nameof(m_play_end_callback));
        if (m_is_play_circle_anim) PlayInCircle(m_cur_circle_anim_index + 1, 0);
    }

    void PlayInCircle(int index, float normalizedTime)
    {
        m_cur_circle_anim_index = index % m_circle_anim.Length;
        Play(m_circle_anim[m_cur_circle_anim_index], normalizedTime, null, stop_circle_anim: false);
    }

    void Show(int index)
    {
        m_sprite_index = RepeatIndex(index, m_cur_sprites.Length);
        m_shown_time = Clock.Time;
        if (m_sprite_renderer != null && m_cur_sprites.Length > 0) m_sprite_renderer.Sprite = m_cur_sprites[m_sprite_index];
    }

    SpriteArray? Find(string? name)
    {
        if (m_name_index_dict == null)
        {
            m_name_index_dict = [];
            for (var i = 0; i < clipNames.Length; i++)
                if (!m_name_index_dict.TryAdd(clipNames[i], i))
                    Log.Error("scene", $"'{SceneObject.Path}' has two sprite clips named '{clipNames[i]}'; the first counts");
            m_sprite_renderer = Get<SpriteRenderer>();
        }
        return name != null && m_name_index_dict.TryGetValue(name, out var index) && index < allSprites.Length ? allSprites[index] : null;
    }
}
