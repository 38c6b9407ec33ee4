/*
 * Carries the settings with which SoundTrack's output starts, scales and ends a sound.
 */
using Engine.Sounds;

namespace Engine.Animating.Timelines;

public sealed class SoundTrackClip : TimelineClip
{
    public SoundClip? Sound { get; set; }

    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Repeats the sound until the clip ends.</summary>
    public bool Loops { get; set; }

    /// <summary>
    /// Used while Length is 0, even for a looping sound.
    /// </summary>
    protected override float NaturalLength => Sound == null ? 0 : (float)Sound.Length;
}
