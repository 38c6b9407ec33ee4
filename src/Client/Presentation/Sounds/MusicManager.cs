using System.Collections;
using Client.App;
using Client.Common.Containers;
using Client.Resources.Older;
using Engine.Objects;
using Engine.Routines;
using Engine.Sounds;

namespace Client.Presentation.Sounds;

/// <summary>
/// The older player for music and sounds. It is independent of SoundManager: it has its own clips, sources and switches.
/// Its state is static; the component only runs the routines, in game time. Main thread only.
/// </summary>
sealed partial class MusicManager : Behaviour
{
    const string music_source_path = "Music/";
    const int PoolSize = 10;

    /// <summary>How long routines wait before they look again, and before a fade begins.</summary>
    static readonly Wait s_pause = Wait.Seconds(0.1);

    /// <summary>The names that count as scene music and obey the music switch. All others obey the sound switch.</summary>
    static readonly List<string> m_scene_music_array = [];

    static ObjectPool<string, SoundClip>? m_music_pool;
    static Dictionary<string, List<SoundSource>> m_playing_hash = [];
    static MusicManager? music_manager;
    static bool m_music_switch = true, m_sound_switch = true;

    /// <summary>Each call starts anew, with another component and another listener.</summary>
    public static void Init()
    {
        m_music_pool = new ObjectPool<string, SoundClip>(PoolSize) { HandleRemove = UnloadMusic, CanRemove = CheckCanRemove };
        m_playing_hash = [];
        music_manager = Manager.Helper.Add<MusicManager>();
        Manager.Helper.Add<SoundListener>();
    }

    /// <summary>Forgets the playing sources without stopping them.</summary>
    public static void UnInit() => m_playing_hash.Clear();

    public static MusicManager? GetMusicManager() => music_manager;

    public static Dictionary<string, List<SoundSource>> GetPlayingDic() => m_playing_hash;

    /// <summary>A reload destroys the sources together with this component.</summary>
    protected override void OnDestroy()
    {
        if (ReferenceEquals(music_manager, this)) UnInit();
    }

    // ---- scene music and switches

    /// <summary>Adds names to those that count as scene music.</summary>
    public static void InitBackgoundMusic(List<string> music_list) => m_scene_music_array.AddRange(music_list);

    /// <summary>Sets both switches for later plays; what is playing stays as it is.</summary>
    public static void InitMusicSwitch(bool backgound_switch, bool sound_switch)
    {
        m_music_switch = backgound_switch;
        m_sound_switch = sound_switch;
    }

    public static void SetBackgoundSwitch(bool turn_on)
    {
        m_music_switch = turn_on;
        ApplySwitch(sceneMusic: true, turn_on);
    }

    public static void SetSoundSwitch(bool turn_on)
    {
        m_sound_switch = turn_on;
        ApplySwitch(sceneMusic: false, turn_on);
    }

    /// <summary>The first scene music that is playing, or "".</summary>
    public static string GetCurPlayingBGM() => m_scene_music_array.Find(IsPlaying) ?? "";

    static void ApplySwitch(bool sceneMusic, bool on)
    {
        foreach (var name in m_playing_hash.Keys)
            if (m_scene_music_array.Contains(name) == sceneMusic) SetMusicVolume(name, on ? 1 : 0);
    }

    static bool IsSwitchedOn(string name) => m_scene_music_array.Contains(name) ? m_music_switch : m_sound_switch;

    // ---- playing

    /// <summary>Returns false before Init, and if there is no such clip.</summary>
    /// <param name="restart">Whether to start another source when the name is playing already.</param>
    public static bool Play(string? music, bool restart = false, float volume = 1, bool is_loop = false)
    {
        music = AudioModel.MapAudioClip(music);
        if (music_manager == null || string.IsNullOrEmpty(music)) return false;
        if (!restart && IsPlaying(music)) return true;
        if (LoadMusic(music) is not { } clip) return false;

        var source = music_manager.SceneObject.Add<SoundSource>();
        source.Clip = clip;
        source.Loop = is_loop;
        source.Volume = IsSwitchedOn(music) ? volume : 0;
        source.Play();
        var sources = m_playing_hash.GetOrCreate(music);
        sources.Add(source);
        music_manager.StartRoutine(DestroyAudio(source, music));
        return true;
    }

    public static void Stop(string? music)
    {
        if (music == null || !m_playing_hash.Remove(music, out var sources)) return;
        foreach (var source in sources) source.DestroyNow();
    }

    public static bool IsPlaying(string? music) => music != null && m_playing_hash.ContainsKey(music);

    public static bool IsLoop(string? music) => SourcesOf(music)?.Exists(static source => source.Loop) ?? false;

    public static void SetLoop(string? music, bool flag) => SourcesOf(music)?.ForEach(source => source.Loop = flag);

    /// <summary>The volume of the name's first source; 0 if it isn't playing.</summary>
    public static float GetMusicVolume(string? music) => SourcesOf(music) is [var first, ..] ? first.Volume : 0;

    public static void SetMusicVolume(string? music, float volume)
    {
        if (SourcesOf(music) is not { } sources) return;
        foreach (var source in sources) source.Volume = volume;
    }

    static List<SoundSource>? SourcesOf(string? music) => music == null ? null : m_playing_hash.GetValueOrDefault(music);

    static IEnumerator DestroyAudio(SoundSource source, string music)
    {
        while (source.IsPlaying) yield return s_pause;
        if (SourcesOf(music) is { } sources && sources.Remove(source) && sources.Count == 0) m_playing_hash.Remove(music);
        source.DestroyNow();
    }

    // ---- clips

    static SoundClip? LoadMusic(string name)
    {
        var pooled = m_music_pool![name];
        if (pooled != null) return pooled;
        if (ResourceManager.Load(music_source_path + name, null) is not SoundClip clip) return null;
        m_music_pool.AddObject(name, clip);
        return clip;
    }

    static void UnloadMusic(string name, SoundClip clip) => ResourceManager.UnLoad(music_source_path + name);

    static bool CheckCanRemove(string name, SoundClip clip) => !IsPlaying(name);
}
