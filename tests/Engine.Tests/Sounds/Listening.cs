using Engine.Sounds;
using Testing;

namespace Engine.Tests.Sounds;

/// <summary>A test that hears what the mixer puts out.</summary>
public abstract class Listening : Headless
{
    /// <summary>
    /// Runs frames for about that long and returns the left channel. What was changed before the call is heard from the second frame on.
    /// </summary>
    protected static float[] Listen(double seconds)
    {
        var heard = new List<float>();
        SoundPass.Mixer.Tap = samples => heard.AddRange(samples);
        Frames((int)Math.Round(seconds * 60));
        SoundPass.Mixer.Tap = null;
        return [.. heard.Where(static (_, i) => i % 2 == 0)];
    }

    /// <summary>The greatest sample, once all changes have been posted and ramped.</summary>
    protected static float Level()
    {
        Listen(2.0 / 60);
        return Listen(2.0 / 60).Max(MathF.Abs);
    }
}
