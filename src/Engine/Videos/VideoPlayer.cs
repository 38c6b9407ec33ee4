using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Sounds;

namespace Engine.Videos;

/// <summary>
/// Plays an MP4 film into a texture, with its sound. Pictures follow real time, and late ones are dropped; on a manual clock
/// the player waits for them. In a minimised window the film waits. A film that can't be played gives one warning and then behaves like one
/// without length: Prepared is raised, and Ended once after Play, also when looping. So no caller waits for ever.
/// </summary>
public sealed class VideoPlayer : Behaviour, ISoundOwner
{
    /// <summary>The game's sound switch, which is asked in every frame of a film.</summary>
    public static Func<bool> IsSoundOn { get; set; } = static () => true;

    readonly PlayClock _clock = new();          // runs on through all passes
    FilmDecoder? _decoder;
    FilmFacts? _facts;
    Texture? _ownTexture;
    Playback? _sound;
    long _pass;
    FilmState _film;
    bool _mustPlay;

    /// <summary>Raised in a frame step when the first picture is there.</summary>
    public event Action? Prepared;

    /// <summary>Raised in a frame step at the end of each pass.</summary>
    public event Action? Ended;

    /// <summary>
    /// The full path of a file in the content or data folder. Setting it stops the old film, and an enabled
    /// player prepares the new one by itself.
    /// </summary>
    [Setting]
    public string Address
    {
        get;
        set
        {
            field = value ?? "";
            if (field != "") Clip = null;
            Renew();

            // Also for an empty address. Code sets that for a film that it hasn't found, and then still waits for Prepared.
            if (IsAwake) _film = FilmState.Wanted;
        }
    } = "";

    /// <summary>A film to play in place of the address. Setting it acts like setting the address.</summary>
    [Setting]
    public VideoClip? Clip
    {
        get;
        set
        {
            field = value;
            Renew();
        }
    }

    /// <summary>
    /// If there is one, the pictures are scaled to fill it. It counts from the next preparing on, and must have RGBA pixels.
    /// </summary>
    [Setting] public RenderTexture? Target { get; set; }

    [Setting] public bool Loop { get; set; }

    [Setting] public bool PlayOnEnable { get; set; }

    /// <summary>Kept within 0 to 10. The sound's pitch changes with it.</summary>
    [Setting]
    public float Speed
    {
        get => (float)_clock.Speed;
        set => _clock.Speed = value > 0 ? MathF.Min(value, 10) : 0;
    }

    /// <summary>
    /// The target, or else a texture of the player's own; null until a film has been prepared. It keeps the last picture after Stop.
    /// </summary>
    public Texture? Texture { get; private set; }

    public bool IsPrepared { get; private set; }

    public bool IsPlaying => _mustPlay && _film == FilmState.Ready;

    /// <summary>Seconds since the start of this pass, as of the last frame step.</summary>
    public double Time { get; private set; }

    /// <summary>The number of the picture that belongs to Time, from 0.</summary>
    public long Frame => Math.Max(0, Math.Min((long)(Time * FrameRate + 1e-6), FrameCount - 1));

    /// <summary>0 until a film is prepared, and for one that can't be played.</summary>
    public long FrameCount => _facts?.FrameCount ?? 0;

    /// <summary>Pictures for each second; 0 where FrameCount is.</summary>
    public double FrameRate => _facts?.FrameRate ?? 0;

    float ISoundOwner.HeardVolume => IsSoundOn() ? 1 : 0;

    bool HasFilm => Clip != null || Address != "";

    /// <summary>Starts to prepare the film in the next step in which the player is enabled, unless it is prepared already.</summary>
    public void Prepare()
    {
        if (_film == FilmState.None) _film = FilmState.Wanted;
    }

    /// <summary>Plays as soon as the film is prepared, or goes on after Pause. After the film's end it starts again.</summary>
    public void Play()
    {
        Prepare();
        _mustPlay = true;
        if (IsPlaying) Run();
    }

    public void Pause()
    {
        _clock.IsRunning = false;
        _mustPlay = false;
        _sound?.Paused = true;
    }

    /// <summary>Ends the decoder's process. The film is no longer prepared.</summary>
    public void Stop()
    {
        Rewind();
        _facts = null;
        Time = 0;
        IsPrepared = false;
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable && HasFilm) Play();
    }

    protected override void OnDisable() => Stop();

    protected override void OnDestroy() => _ownTexture?.DestroyNow();

    protected internal override void OnPause(bool paused)
    {
        if (IsPlaying) Run();
    }

    protected internal override void Step()
    {
        if (_film == FilmState.Wanted) Open();
        if (_film == FilmState.Opening) FinishPreparing(_decoder!);
        if (IsPlaying) Advance(_decoder!, _facts!);
        if (_film != FilmState.Failed || !_mustPlay) return;
        _mustPlay = false;
        Ended?.Invoke();
    }

    void Renew()
    {
        Stop();
        if (HasFilm) _film = FilmState.Wanted;
    }

    void Rewind()
    {
        _decoder?.Dispose();
        _sound?.Stop();
        _decoder = null;
        _sound = null;
        _pass = 0;
        _clock.IsRunning = false;
        _film = FilmState.None;
        _mustPlay = false;
        _clock.Time = 0;
    }

    void Open()
    {
        Texture = Target.OrNull() ?? _ownTexture;
        _decoder = new FilmDecoder(Address, Clip.OrNull(), Target == null ? null : (Target.Width, Target.Height));
        _film = FilmState.Opening;
    }

    /// <summary>
    /// Looks whether the decoder is ready. A film that is played again after its end comes here too, and raises no second Prepared.
    /// </summary>
    void FinishPreparing(FilmDecoder decoder)
    {
        if (decoder.GetFacts(wait: Clock.IsManual) is { } facts)
        {
            _facts = facts;
            _film = FilmState.Ready;
            Time = 0;
            if (Texture is not RenderTexture) Texture = OwnTexture(facts);
            Show(decoder, 0);
        }
        else if (decoder.Failure is { } failure) Fail(failure);
        else return;

        if (IsPlaying) Run();
        if (IsPrepared) return;
        IsPrepared = true;
        Prepared?.Invoke();
    }

    Texture OwnTexture(FilmFacts facts)
    {
        if (_ownTexture != null && (_ownTexture.Width, _ownTexture.Height) == (facts.Width, facts.Height)) return _ownTexture;
        _ownTexture?.Destroy();
        _ownTexture = new Texture(facts.Width, facts.Height) { Name = "film" };
        return _ownTexture;
    }

    void Run()
    {
        _clock.IsRunning = !Host.Window.Minimised;
        if (_facts!.Sound is { } sound) _sound ??= new Playback(sound, this) { Loop = Loop, Speed = Speed };
        _sound?.Paused = !_clock.IsRunning;
    }

    void Advance(FilmDecoder decoder, FilmFacts facts)
    {
        var passIsOver = _clock.Time + 1e-9 >= (_pass + 1) * facts.Length;
        if (passIsOver && Loop) _pass++;
        Time = Math.Clamp(_clock.Time - _pass * facts.Length, 0, facts.Length);
        if (_sound != null)
        {
            _sound.Loop = Loop;
            _sound.Speed = Speed;
        }
        if (!Show(decoder, _pass * facts.FrameCount + Frame) || !passIsOver) return;
        if (!Loop) Rewind();
        Ended?.Invoke();
    }

    /// <summary>False if the film has failed.</summary>
    bool Show(FilmDecoder decoder, long picture)
    {
        if (Texture == null || Texture.Format != PixelFormat.Rgba8) Fail("Its target texture is destroyed, or has no RGBA pixels");
        else
        {
            decoder.Show(picture, Texture, wait: Clock.IsManual);
            if (decoder.Failure is { } failure) Fail(failure);
        }
        return _film != FilmState.Failed;
    }

    void Fail(string reason)
    {
        // What follows a "?" in a network address may be secret.
        Log.Warning("video", $"The film '{(Clip.OrNull()?.Name ?? Address.Split('?')[0])}' is skipped: {reason}");
        var mustPlay = _mustPlay;
        Rewind();
        _mustPlay = mustPlay;
        _film = FilmState.Failed;
    }
}

/// <summary>How far a player is with its film. Wanted: the next step opens it. Ready: its first picture is there.</summary>
enum FilmState
{
    None,
    Wanted,
    Opening,
    Ready,
    Failed,
}
