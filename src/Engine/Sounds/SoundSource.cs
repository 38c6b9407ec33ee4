using System.Numerics;
using Engine.Objects;

namespace Engine.Sounds;

/// <summary>Plays a clip, in real time. An object can have many sources. Disabling or destroying one silences it.</summary>
public sealed class SoundSource : Behaviour, ISoundOwner
{
    /// <summary>The distance from the listener at which a placed sound is silent.</summary>
    public const float Range = 60;

    readonly List<Playback> _playbacks = [];            // of Clip and of PlayOnce
    Playback? _ofClip;

    /// <summary>Setting another clip stops the old one. A clip that is destroyed while it plays is played to its end.</summary>
    [Setting]
    public SoundClip? Clip
    {
        get;
        set
        {
            if (!ReferenceEquals(field, value)) _ofClip?.Stop();
            field = value;
        }
    }

    /// <summary>Kept within 0 to 1.</summary>
    [Setting] public float Volume { get; set => field = value > 0 ? MathF.Min(value, 1) : 0; } = 1;

    [Setting]
    public bool Loop
    {
        get;
        set
        {
            field = value;
            _ofClip?.Loop = value;
        }
    }

    [Setting] public bool Mute { get; set; }

    /// <summary>
    /// A placed sound grows quieter with its distance from the listener, and is silent without one. Other sounds are flat.
    /// </summary>
    [Setting] public bool Placed { get; set; }

    [Setting] public bool PlayOnEnable { get; set; }

    /// <summary>Whether its clip or one given to PlayOnce plays, heard or not.</summary>
    public bool IsPlaying => _playbacks.Exists(static playback => playback.IsPlaying);

    float ISoundOwner.HeardVolume
    {
        get
        {
            if (Mute || !Placed) return Mute ? 0 : Volume;
            if (IsDestroyed || SoundListener.Current is not { } listener) return 0;
            var nearness = 1 - Vector3.Distance(Transform.Position, listener.Transform.Position) / Range;
            return nearness > 0 ? Volume * nearness : 0;
        }
    }

    /// <summary>Plays the clip from its start, or goes on after Pause. A source that is disabled or has no clip plays nothing.</summary>
    public void Play()
    {
        var resumes = _ofClip is { Paused: true, IsOver: false };
        foreach (var playback in _playbacks) playback.Paused = false;
        if (resumes) return;
        _ofClip?.Stop();
        _ofClip = Begin(Clip);
        _ofClip?.Loop = Loop;
    }

    /// <summary>Plays a clip once, at this source's volume and place, over whatever the source is playing.</summary>
    public void PlayOnce(SoundClip? clip) => Begin(clip);

    public void Pause()
    {
        foreach (var playback in _playbacks) playback.Paused = true;
    }

    public void Stop()
    {
        foreach (var playback in _playbacks) playback.Stop();
        _playbacks.Clear();
        _ofClip = null;
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable) Play();
    }

    protected override void OnDisable() => Stop();

    Playback? Begin(SoundClip? clip)
    {
        if (!IsOn || clip == null) return null;
        _playbacks.RemoveAll(static playback => playback.IsOver);
        _playbacks.Add(new Playback(clip.Data, this));
        return _playbacks[^1];
    }
}
