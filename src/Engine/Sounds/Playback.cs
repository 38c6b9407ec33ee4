namespace Engine.Sounds;

/// <summary>
/// One playing of a sound, as the main thread knows it. Its own clock says whether it still plays, so the game behaves alike
/// with and without a sound device. SoundPass posts its changes to the mixer once a frame.
/// </summary>
sealed class Playback
{
    readonly SoundData _data;
    readonly ISoundOwner _owner;
    readonly PlayClock _clock = new() { IsRunning = true };
    Voice? _voice;
    bool _stopped;

    /// <summary>Starts to play at once.</summary>
    public Playback(SoundData data, ISoundOwner owner)
    {
        _data = data;
        _owner = owner;
        SoundPass.Add(this);
    }

    public bool IsOver => _stopped || !Loop && _clock.Time >= _data.Length;

    public bool IsPlaying => !IsOver && !Paused;

    public bool Loop
    {
        get;
        set
        {
            if (field == value || _voice != null && IsOver) return;
            if (!value) _clock.Time %= _data.Length;            // the pass that has begun is played to its end
            field = value;
        }
    }

    public bool Paused
    {
        get => !_clock.IsRunning;
        set
        {
            if (!IsOver) _clock.IsRunning = !value;
        }
    }

    public double Speed
    {
        get => _clock.Speed;
        set => _clock.Speed = value;
    }

    /// <summary>A sound whose time is over is left alone: the mixer may still owe its last milliseconds.</summary>
    public void Stop() => _stopped |= !IsOver;

    /// <summary>Tells the voice what has changed. Returns false when it will have no more to tell.</summary>
    public bool Post(Mixer mixer)
    {
        if (_stopped)
        {
            _voice?.Stopped = true;
            return false;
        }
        var isNew = _voice == null;
        _voice ??= new Voice(_data);
        _voice.Volume = Host.Window.Minimised ? 0 : _owner.HeardVolume;
        _voice.Loop = Loop;
        _voice.Paused = Paused;
        _voice.Speed = (float)Speed;
        if (isNew) mixer.Add(_voice);
        return !IsOver;
    }
}
