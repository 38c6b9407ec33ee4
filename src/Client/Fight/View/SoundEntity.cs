using Client.Presentation.Sounds;
using Engine.Objects;
using Engine.Sounds;

namespace ZorvGame;

sealed class SoundEntity : NewEntity
{
    SoundSource? _source;

    public bool Loop { get; set; }

    /// <summary>False plays the sound from its start.</summary>
    public void Stop(bool stop)
    {
        if (_source == null) return;
        if (stop) _source.Stop();
        else if (!_source.IsPlaying) _source.Play();
    }

    protected override SceneObject? Place(Resource resource)
    {
        if ((resource as SoundResource)?.GetAudioClip() is not { } clip) return null;
        _source = new SceneObject(resource.m_resInfo.strName).Add<SoundSource>();
        (_source.Clip, _source.Loop, _source.Mute) = (clip, Loop, !SoundManager.s_music_switch);
        _source.Play();
        return _source.SceneObject;
    }
}
