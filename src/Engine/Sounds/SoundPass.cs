using Engine.Frames;

namespace Engine.Sounds;

/// <summary>The frame's step for sound: it posts to the mixer what has changed. Main thread only.</summary>
public static class SoundPass
{
    static readonly List<Playback> s_playbacks = [];
    static ISoundDevice? s_device;
    static long s_frames;               // without a device: how far the mixer has been advanced

    /// <summary>Each run of the program has a new one.</summary>
    public static Mixer Mixer { get; private set; } = new();

    internal static void Start(ISoundDevice? device)
    {
        Mixer = new Mixer();
        s_device = device;
        s_frames = 0;
        device?.Start(Mixer);
    }

    internal static void Stop()
    {
        s_device?.Stop();
        s_playbacks.Clear();
        Mixer = new Mixer();
        s_device = null;
    }

    internal static void Add(Playback playback) => s_playbacks.Add(playback);

    internal static void Run()
    {
        if (s_device == null)
        {
            var now = (long)Math.Round(Clock.RealTime * Mixer.Rate);
            Mixer.Advance(now - s_frames);
            s_frames = now;
        }
        s_playbacks.RemoveAll(static playback => !playback.Post(Mixer));
    }
}
