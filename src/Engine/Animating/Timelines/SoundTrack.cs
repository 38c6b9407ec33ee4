using Engine.Objects;
using Engine.Sounds;

namespace Engine.Animating.Timelines;

/// <summary>Plays one sound at a time. A sound pauses with the player, and ends with its clip or when the time is set.</summary>
public sealed class SoundTrack : TimelineTrack<SoundTrackClip>
{
    /// <summary>The game's sound switch, which is asked in every frame of a sound.</summary>
    public static Func<bool> IsSoundOn { get; set; } = static () => true;

    internal override TrackOutput CreateOutput(SceneObject target) => new Output(target);

    sealed class Output(SceneObject target) : TrackOutput(target), ISoundOwner
    {
        SoundTrackClip? _clip;
        Playback? _playback;

        public float HeardVolume => IsSoundOn() ? _clip!.Volume : 0;

        public override void Reach(TimelineClip clip)
        {
            Release();
            _clip = (SoundTrackClip)clip;
            if (_clip.Sound != null) _playback = new Playback(_clip.Sound.Data, this) { Loop = _clip.Loops };
        }

        public override void Pose(double time)
        {
            if (_playback != null && time >= _clip!.End) Release();
        }

        public override void SetPaused(bool paused) => _playback?.Paused = paused;

        public override void Jump() => Release();

        public override void Release()
        {
            _playback?.Stop();
            _playback = null;
        }
    }
}
