using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>
/// A cutscene: tracks of clips along one time axis. All players share it, so it must not change once one
/// plays it. Its file is NAME.timeline.json:
/// <code>
/// { "Length": 6, "Tracks": [
///     { "Kind": "AnimateTrack", "Name": "walk", "Target": "stage/hero", "Clips": [{ "Start": 0, "Length": 2, "Clip": "hero/run" }] },
///     { "Kind": "ActivateTrack", "Target": "dust", "Clips": [{ "Start": 1, "Length": 3 }] },
///     { "Kind": "SoundTrack", "Clips": [{ "Start": 1, "Sound": "crash" }] },
///     { "Kind": "CallTrack", "Clips": [{ "Start": 2, "Method": "SendEvent", "Argument": "landed" }] } ] }
/// </code>
/// "Kind" names any subclass of TimelineTrack, also one of another assembly.
/// </summary>
public sealed class Timeline : Asset
{
    float _length, _lastEnd;

    /// <summary>The length in seconds. It defaults to the end of the last clip.</summary>
    public float Length
    {
        get => _length > 0 ? _length : _lastEnd;
        set => _length = value;
    }

    public TimelineTrack[] Tracks
    {
        get;
        set
        {
            field = value;
            Cues = [.. value.SelectMany((track, index) => track.AllClips.Select(clip => (index, clip))).OrderBy(cue => cue.clip.Start)];
            _lastEnd = Cues.Select(cue => cue.Clip.End).DefaultIfEmpty().Max();
        }
    } = [];

    /// <summary>The clips of all tracks, in the order in which they start.</summary>
    internal (int Track, TimelineClip Clip)[] Cues { get; private set; } = [];
}
