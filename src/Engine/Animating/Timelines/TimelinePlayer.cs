using Engine.Frames;
using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>Plays a timeline on its object and the descendants. It steps after the animators, on scaled time.</summary>
public sealed class TimelinePlayer : Behaviour
{
    static readonly StepList s_players = new("Timeline", static player => ((TimelinePlayer)player).Advance(Clock.Delta),
        afterFirstStep: false);

    readonly Dictionary<string, SceneObject> _bound = [];
    TrackOutput?[]? _outputs;       // one for each track, from the first pose until the player stops
    double _time;
    int _nextCue;
    int _changes;                   // counts pauses, stops and seeks, so that a step notices those made by its own events
    bool _needsPose;

    [Setting]
    public Timeline? Timeline
    {
        get;
        set
        {
            Rewind();
            field = value;
        }
    }

    [Setting] public bool PlayOnEnable { get; set; } = true;

    /// <summary>When true, the player keeps showing the last pose at the end, and doesn't stop by itself.</summary>
    [Setting] public bool Holds { get; set; }

    /// <summary>In seconds.</summary>
    public float Duration => Timeline?.Length ?? 0;

    public bool IsPlaying { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>Raised when the timeline ends or Stop ends it. Deactivating the player stops it without this notice.</summary>
    public event Action<TimelinePlayer>? Stopped;

    /// <summary>The time in seconds. Setting it poses at once, and raises none of the events that it jumps over.</summary>
    public double Time
    {
        get => _time;
        set
        {
            _time = value > 0 ? Math.Min(value, Duration) : 0;
            _changes++;
            var cues = Timeline?.Cues ?? [];
            for (_nextCue = 0; _nextCue < cues.Length && cues[_nextCue].Clip.Start < (float)_time;) _nextCue++;
            foreach (var output in _outputs ?? []) output?.Jump();
            Pose();
        }
    }

    /// <summary>Makes the tracks of this name act on another object. Null gives them their own target back.</summary>
    public void Bind(string track, SceneObject? target)
    {
        if (target == null) _bound.Remove(track);
        else _bound[track] = target;
        if (_outputs == null) return;
        for (var i = 0; i < _outputs.Length; i++)
        {
            if (Timeline!.Tracks[i].Name != track) continue;
            _outputs[i]?.Release();
            _outputs[i] = CreateOutput(Timeline.Tracks[i]);
        }
        _needsPose = true;
    }

    /// <summary>Plays from the current time, which is 0 unless the player was paused or the time was set.</summary>
    public void Play() => SetPaused(false);

    /// <summary>The same as Play, so it also starts a player that has not played yet.</summary>
    public void Resume() => Play();

    public void Pause()
    {
        _changes++;
        SetPaused(true);
    }

    /// <summary>Goes back to time 0 and gives the animators back. All objects keep their last pose.</summary>
    public void Stop()
    {
        var wasRunning = IsPlaying || IsPaused;
        Rewind();
        if (wasRunning) Stopped?.Invoke(this);
    }

    protected override void OnEnable()
    {
        s_players.Add(this);
        if (PlayOnEnable) Play();
    }

    protected override void OnDisable()
    {
        s_players.Remove(this);
        Rewind();
    }

    internal static void StepAll() => s_players.Run();

    void SetPaused(bool paused)
    {
        IsPlaying = !paused;
        IsPaused = paused;
        _needsPose = true;
        foreach (var output in _outputs ?? []) output?.SetPaused(paused);
    }

    void Rewind()
    {
        var outputs = _outputs ?? [];
        _outputs = null;
        _time = 0;
        _nextCue = 0;
        _needsPose = false;
        IsPaused = false;
        IsPlaying = false;
        _changes++;
        foreach (var output in outputs) output?.Release();
    }

    void Advance(double seconds)
    {
        if (!IsPlaying)
        {
            if (_needsPose) Pose();
            return;
        }
        var end = Math.Min(_time + seconds, Duration);
        var changes = _changes;
        var cues = Timeline?.Cues ?? [];
        while (_nextCue < cues.Length && cues[_nextCue].Clip.Start <= end)
        {
            // An event sees the scene as it is at its own time, and that is where a pause leaves it.
            var (track, clip) = cues[_nextCue++];
            _time = Math.Max(_time, clip.Start);
            Pose();
            if (_outputs?[track] is { Target.IsDestroyed: false } output) output.Reach(clip);
            if (changes != _changes) return;
        }
        _time = end;
        Pose();
        if (changes == _changes && _time >= Duration && !Holds) Stop();
    }

    void Pose()
    {
        _needsPose = !IsOn;
        if (!IsOn || Timeline is null) return;
        var outputs = _outputs ??= CreateOutputs(Timeline);
        foreach (var output in outputs)
        {
            if (outputs != _outputs) return;            // an object that a track activated has stopped the player
            if (output is { Target.IsDestroyed: false }) output.Pose(_time);
        }
    }

    TrackOutput?[] CreateOutputs(Timeline timeline) => Array.ConvertAll(timeline.Tracks, CreateOutput);

    TrackOutput? CreateOutput(TimelineTrack track)
    {
        if (_bound.TryGetValue(track.Name, out var bound)) return bound == null ? null : track.CreateOutput(bound);
        if (track.Target == null) return null;
        if ((track.Target == "" ? Transform : Transform.Find(track.Target)) is { } target) return track.CreateOutput(target.SceneObject);
        Log.Warning("scene",
            $"Track '{track.Name}' of timeline '{Timeline!.Name}' acts on '{track.Target}', but '{SceneObject.Path}' has no such object");
        return null;
    }
}
