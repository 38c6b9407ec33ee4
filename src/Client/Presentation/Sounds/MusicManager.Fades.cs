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

    /// <summary>The music that DelayChangeBGM was asked for last.</summary>
    static string? s_nextMusic;

    /// <summary>
    /// Lowers a name's volume to the target. Does nothing while scene music is off, or with a type other than 0. The callback isn't used.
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
        if (!string.IsNullOrEmpty(music)) Run(RealDelayChangeBGM(s_nextMusic = music, reduce_duration, add_duration));
    }

    /// <summary>Plays a piece once while the scene music is lowered. That rises again when all such pieces have ended.</summary>
    public static void StartPlayProminentMusic(string? music, float reduce_duration, float add_duration)
    {
        if (m_music_switch && !string.IsNullOrEmpty(music))
            Run(PlayProminentMusic(GetCurPlayingBGM(), music, reduce_duration, add_duration));
    }

    static Routine? Run(IEnumerator steps) => music_manager == null ? null : music_manager.StartRoutine(steps);

    static bool IsPooled([NotNullWhen(true)] string? music) => music != null && m_music_pool!.ContainsKey(music);

    static IEnumerator RealDynamicReduceMusicVolume(string? music, float target, float duration, int type)
    {
        if (!IsPooled(music)) yield break;
        yield return s_pause;
        var volume = GetMusicVolume(music);
        if (type == 0 && volume > target) yield return Fade(music, volume, target, duration);
    }

    static IEnumerator RealDynamicAddMusicVolume(string? music, float start, float duration, int type)
    {
        if (!IsPooled(music)) yield break;
        if (IsSwitchedOn(music)) SetMusicVolume(music, start);
        yield return s_pause;
        if (type == 0 && start < 1) yield return Fade(music, start, 1, duration);
    }

    /// <summary>Ends early when the name's switch is turned off, because its next step would make the muted sound heard again.</summary>
    static IEnumerator Fade(string music, float from, float to, float duration)
    {
        var share = 0f;
        for (var step = 1; share < 1 && IsSwitchedOn(music); step++)
        {
            share = duration > 0 ? MathF.Min(step * StepSeconds / duration, 1) : 1;
            SetMusicVolume(music, float.Lerp(from, to, share));
            yield return s_step;
        }
    }

    static IEnumerator RealDelayChangeBGM(string music, float reduce_duration, float add_duration)
    {
        var playing = m_scene_music_array.FindAll(IsPlaying);
        Routine? ownFall = null;
        foreach (var old in playing)
        {
            var fall = Run(LowerAndStop(old, reduce_duration));
            if (old == music) ownFall = fall;
        }
        if (playing.Count > 0) yield return Wait.Seconds(reduce_duration);
        if (ownFall != null) yield return ownFall;          // or its last steps would undo the rise
        if (music != s_nextMusic) yield break;
        Play(music, restart: false, QuietStart, is_loop: true);
        DynamicAddMusicVolume(music, QuietStart, add_duration, type: 0);
    }

    static IEnumerator LowerAndStop(string music, float duration)
    {
        if (m_music_switch) yield return RealDynamicReduceMusicVolume(music, 0, duration, type: 0);
        if (music != s_nextMusic) Stop(music);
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
}
