using System.Diagnostics.CodeAnalysis;
using Client.Common;
using Client.Common.Containers;
using Client.Resources.Pools;
using Engine.Objects;
using Engine.Sounds;

namespace Client.Presentation.Sounds;

/// <summary>Loading of clips, and their cache.</summary>
static partial class SoundManager
{
    const int PoolSize = 15;

    /// <summary>A play that waits for its clip.</summary>
    sealed class WaitingPlay(string name, bool isMusic)
    {
        public readonly string Name = name;
        public readonly bool IsMusic = isMusic;
    }

    /// <summary>Removing a play cancels it.</summary>
    static readonly List<WaitingPlay> s_wait_async_play = [];

    static ObjectPool<string, SoundClip> s_music_pool = NewPool();
    static bool m_can_remove = true;

    /// <summary>The pooled clip, or else one that is loaded at once and pooled. Null if there is none.</summary>
    public static SoundClip? LoadMusic(string? name) =>
        CanLoad(name) ? Pooled(name) ?? Keep(name, ResMgr.GetMusic(name) as SoundClip) : null;

    /// <summary>
    /// Calls back with a new source for the clip, which the caller plays and destroys; the switches don't reach it.
    /// Without such a clip there is no call. Returns the load's handle, or null if the clip was pooled.
    /// </summary>
    public static ResMgr.SafeLoadParam? AsyncGetAudioSource(string? sound_name, Callback<SoundSource>? callback) =>
        !CanLoad(sound_name) ? null : GetClip(sound_name, clip =>
    {
        if (clip != null) callback?.Invoke(InstantiateAudioSource(clip, loop: false, switchedOn: true));
    });

    /// <summary>Unloads all clips that aren't playing.</summary>
    public static void ClearAll() => s_music_pool.ClearObjList();

    /// <summary>With false, no clip is unloaded and the pool grows.</summary>
    public static void SetCanRemove(bool state) => m_can_remove = state;

    static ObjectPool<string, SoundClip> NewPool() => new(PoolSize) { HandleRemove = UnloadMusic, CanRemove = CheckCanRemove };

    /// <summary>ResMgr may have released the clip's bundle already, and would log an error for a second release.</summary>
    static void UnloadMusic(string name, SoundClip clip)
    {
        if (ResMgr.pool_dic[POOL_TYPE.Music].ContainsObj(ResMgr.MusicPath(name))) ResMgr.UnLoadMusic(name);
    }

    static bool CheckCanRemove(string name, SoundClip clip) => m_can_remove && !IsPlaying(name);

    /// <summary>Nothing is loaded before Init, nor after the managers' object is gone.</summary>
    static bool CanLoad([NotNullWhen(true)] string? name) => s_helper != null && !string.IsNullOrEmpty(name);

    /// <summary>Null also for a clip that was destroyed with its bundle.</summary>
    static SoundClip? Pooled(string name) => s_music_pool[name].OrNull();

    static SoundClip? Keep(string name, SoundClip? clip)
    {
        if (clip == null) return null;
        if (Pooled(name) == null) s_music_pool.AddObject(name, clip);
        return clip;
    }

    /// <summary>Calls back at once with a pooled clip, else when the load has ended: with null if it failed.</summary>
    static ResMgr.SafeLoadParam? GetClip(string name, Action<SoundClip?> then)
    {
        if (Pooled(name) is { } clip)
        {
            then(clip);
            return null;
        }
        var load = ResMgr.SafeLoadMusic(name, loaded => then(CanLoad(name) ? Keep(name, loaded as SoundClip) : null));
        load.Failed = () => then(null);
        return load;
    }

    /// <summary>Calls back with the clip, unless there is none or the play was cancelled meanwhile.</summary>
    static void AsyncLoadMusic(string sound_name, bool is_bg, Action<SoundClip> load_callback)
    {
        var play = new WaitingPlay(sound_name, is_bg);
        s_wait_async_play.Add(play);
        GetClip(sound_name, clip =>
        {
            if (!s_wait_async_play.Remove(play)) return;
            if (clip != null) load_callback(clip);
            else if (is_bg) s_cur_bgm_name = "";         // so that the next request tries again
        });
    }
}
