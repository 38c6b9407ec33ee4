using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine.Routines;

namespace Client.Presentation.Sounds;

/// <summary>
/// Fades and changes of music. Durations are in game time. A fade takes one step in a frame at most, so it may last longer.
/// </summary>
sealed partial class MusicManager
{
    const float StepSeconds = 0.02f;

    /// <summary>The volume at which new scene music starts to rise.</summary>
    const float QuietStart = 0.05f;

    static readonly Wait s_step = Wait.Seconds(StepSeconds);

    static int m_cur_prominent_music_num;

    /// <summary>The number of fades that were asked for so far.</summary>
    static int s_fades;

    /// <summary>For each name the number of its newest fade, which ends all earlier ones.</summary>
    static readonly Dictionary<string, int> s_newestFade = [];

    /// <summary>What DelayChangeBGM was asked for last.</summary>
    static Change? s_newestChange;

    /// <summary>The changes since music last began. The first of them that can begin the newest one's music does that for all.</summary>
    static readonly List<Change> s_pendingChanges = [];

    /// <summary>
    /// Lowers a name's volume to the target. If it isn't above, nothing changes, and a fade that is under way goes on. Does nothing while
    /// scene music is off, or with a type other than 0. The callback isn't used.
    /// </summary>
    public static void DynamicReduceMusicVolume(string? music, float target, float duration, int type, string? callback)
    {
        if (m_music_switch) Run(RealDynamicReduceMusicVolume(music, target, duration, type));
    }

    /// <summary>Sets a name's volume to start and, with type 0, raises it to 1. Does nothing while scene music is off.</summary>
    public static void DynamicAddMusicVolume(string? music, float start, float duration, int type)
    {
        if (m_music_switch) Run(RealDynamicAddMusicVolume(music, start, duration, type));
    }

    /// <summary>Lowers and stops the scene music, then raises this one, in a loop.</summary>
    public static void DelayChangeBGM(string? music, float reduce_duration, float add_duration)
    {
        if (string.IsNullOrEmpty(music)) return;
        s_newestChange = new Change(music);
        s_pendingChanges.Add(s_newestChange);
        Run(RealDelayChangeBGM(s_newestChange, reduce_duration, add_duration));
    }

    /// <summary>Plays a piece once while the scene music is lowered. That rises again when all such pieces have ended.</summary>
    public static void StartPlayProminentMusic(string? music, float reduce_duration, float add_duration)
    {
        if (m_music_switch && !string.IsNullOrEmpty(music))
            Run(PlayProminentMusic(GetCurPlayingBGM(), music, reduce_duration, add_duration));
    }

    static void Run(IEnumerator steps)
    {
        if (music_manager != null) music_manager.StartRoutine(steps);
    }

    static bool IsPooled([NotNullWhen(true)] string? music) => music != null && m_music_pool!.ContainsKey(music);

    static IEnumerator RealDynamicReduceMusicVolume(string? music, float target, float duration, int type)
    {
        if (IsPooled(music) && type == 0) yield return Lower(++s_fades, music, target, duration);
    }

    static IEnumerator Lower(int fade, string music, float target, float duration)
    {
        yield return s_pause;
        var volume = GetMusicVolume(music);
        if (volume <= target || s_newestFade.GetValueOrDefault(music) > fade) yield break;
        s_newestFade[music] = fade;
        yield return Fade(fade, music, volume, target, duration);
    }

    static IEnumerator RealDynamicAddMusicVolume(string? music, float start, float duration, int type)
    {
        if (!IsPooled(music)) yield break;
        var fade = ++s_fades;
        s_newestFade[music] = fade;
        if (IsSwitchedOn(music)) SetMusicVolume(music, start);
        yield return s_pause;
        if (type == 0 && start < 1) yield return Fade(fade, music, start, 1, duration);
    }

    /// <summary>
    /// Ends early when a newer fade of the name begins, and when the name's switch is turned off, because its next step would make the
    /// muted sound heard again.
    /// </summary>
    static IEnumerator Fade(int fade, string music, float from, float to, float duration)
    {
        var share = 0f;
        for (var step = 1; share < 1 && s_newestFade[music] == fade && IsSwitchedOn(music); step++)
        {
            share = duration > 0 ? MathF.Min(step * StepSeconds / duration, 1) : 1;
            SetMusicVolume(music, float.Lerp(from, to, share));
            yield return s_step;
        }
    }

    static IEnumerator RealDelayChangeBGM(Change change, float reduce_duration, float add_duration)
    {
        var playing = m_scene_music_array.FindAll(IsPlaying);
        foreach (var old in playing) Run(LowerAndStop(old, reduce_duration, change));
        if (playing.Count > 0) yield return Wait.Seconds(reduce_duration);
        if (change.Music != s_newestChange!.Music || !s_pendingChanges.Contains(change)) yield break;
        s_pendingChanges.Clear();
        Play(change.Music, restart: false, QuietStart, is_loop: true);
        DynamicAddMusicVolume(change.Music, QuietStart, add_duration, type: 0);
    }

    /// <summary>If another fade comes between, the music that is left falls again from there.</summary>
    static IEnumerator LowerAndStop(string music, float duration, Change change)
    {
        int fall;
        do
        {
            fall = ++s_fades;
            if (m_music_switch && IsPooled(music)) yield return Lower(fall, music, 0, duration);
            if (change != s_newestChange || music == change.Music) yield break;
        }
        while (m_music_switch && s_newestFade.GetValueOrDefault(music) > fall);
        Stop(music);
    }

    static IEnumerator PlayProminentMusic(string bgm, string music, float reduce_duration, float add_duration)
    {
        m_cur_prominent_music_num++;
        try
        {
            DynamicReduceMusicVolume(bgm, 0, reduce_duration, type: 0, callback: null);
            Play(music);
            if (SourcesOf(music) is [var source, ..])
                while (source.IsPlaying) yield return s_pause;
        }
        finally
        {
            m_cur_prominent_music_num--;            // also when a reload ends the routine
        }
        while (m_cur_prominent_music_num > 0) yield return s_pause;
        DynamicAddMusicVolume(bgm, 0, add_duration, type: 0);
    }

    /// <summary>One request to change the scene music. Two for the same music are still two.</summary>
    sealed class Change(string music)
    {
        public string Music => music;
    }
}
