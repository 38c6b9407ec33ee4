using Client.Presentation.Sounds;
using Engine.Objects;
using Engine.Sounds;

namespace ZorvGame;

/// <summary>
/// A sound on an object of its own. It starts when it has loaded or leaves the pool, if the player's switch for its type is on.
/// </summary>
sealed class SoundEntity : NewEntity
{
    const float MusicAndUIVolume = 0.6f, FadeSeconds = 2;

    /// <summary>The music is fading out, and is removed afterwards.</summary>
    public bool m_bBgmRemove;

    float m_curBgmRemoveTime;
    SoundSource? m_audioSource;

    public SoundType Type => (SoundType)m_entityInfo.m_soundType;

    SoundSource? Source => m_audioSource.OrNull();

    public bool IsPlaying() => Source?.IsPlaying == true;
    public bool IsLoop() => Source?.Loop == true;
    public bool GetMute() => Source?.Mute == true;
    public float GetVolumn() => Source?.Volume ?? 0;

    /// <summary>In seconds.</summary>
    public float GetSoundLength() => (float)(Source?.Clip?.Length ?? 0);

    public void SetLoop(bool loop) => Source?.Loop = loop;

    public void SetVolumn(float volume)
    {
        m_entityInfo.m_soundVolume = volume;
        Source?.Volume = volume;
    }

    /// <summary>Starts the sound unless it is playing. False if the entity has not loaded.</summary>
    public bool Play()
    {
        if (Source is { Enabled: true, Mute: false, IsPlaying: false } source) source.Play();
        return Source != null;
    }

    /// <summary>Stops the sound, or with false starts it again. Returns false if the entity has not loaded.</summary>
    public bool Stop(bool stop)
    {
        if (!stop) return Play();
        Source?.Stop();
        return Source != null;
    }

    protected override void InstantiateObject(Resource resource)
    {
        if ((resource as SoundResource)?.GetAudioClip() is not { } clip) return;
        m_object = new SceneObject($"{resource.m_resInfo.strName} {m_hid}");
        m_transform = m_object.Transform;
        m_audioSource = m_object.Add<SoundSource>();
        m_audioSource.Clip = clip;
    }

    protected override void UpdateBaseInfo(Resource resource)
    {
        if (m_object != null) SetBaseInfo();
    }

    /// <summary>
    /// Also runs when the entity leaves the pool, since two rows of different types may share a clip, and
    /// the last user may have turned it down.
    /// </summary>
    protected override void SetBaseInfo()
    {
        var source = m_audioSource!;
        source.Loop = m_entityInfo.m_soundLoop || Type == SoundType.eBG;
        source.Volume = Type is SoundType.eUI or SoundType.eBG ? MusicAndUIVolume : 1;
        source.Placed = Type is SoundType.eSceneEffect or SoundType.eSpeak;
        base.SetBaseInfo();
    }

    public override void SetShow(bool bActive, bool bStop = false)
    {
        m_entityInfo.m_active = bActive;
        Source?.Enabled = bActive && (Type == SoundType.eBG ? SoundManager.IsMusicOn() : SoundManager.IsSoundOn());
        Play();
    }

    public override void Update(float time, float deltaTime)
    {
        base.Update(time, deltaTime);
        if (!m_bBgmRemove) return;
        m_curBgmRemoveTime += deltaTime;
        var isOver = m_curBgmRemoveTime >= FadeSeconds;
        SetVolumn(MusicAndUIVolume * (isOver ? 1 : 1 - m_curBgmRemoveTime / FadeSeconds));
        if (isOver) SoundMgr.Instance.RemoveLast(m_hid);
    }

    public override void OnRemoved()
    {
        base.OnRemoved();
        m_bBgmRemove = false;
        m_curBgmRemoveTime = 0;
        Stop(true);
    }

    public override void Destroy()
    {
        base.Destroy();
        m_audioSource = null;
    }
}
