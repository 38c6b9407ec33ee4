using Engine.Sounds;

namespace Engine.Tests.Sounds;

/// <summary>Makes WAV clips of 16 bits and one channel from a function of time.</summary>
static class TestSounds
{
    public static SoundClip Steady(double seconds, float level = 0.5f) => Clip(seconds, Mixer.Rate, _ => level);

    public static SoundClip Sine(double seconds, int rate, double hertz) =>
        Clip(seconds, rate, time => 0.5 * Math.Sin(Math.Tau * hertz * time));

    static SoundClip Clip(double seconds, int rate, Func<double, double> sample)
    {
        var count = (int)Math.Round(seconds * rate);
        var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        file.Write("RIFF\0\0\0\0WAVELIST\u0003\0\0\0abc\0fmt "u8);          // readers must skip the chunk LIST and its padding
        file.Write(16);
        file.Write([1, 0, 1, 0]);
        file.Write(rate);
        file.Write(2 * rate);
        file.Write([2, 0, 16, 0]);
        file.Write("data"u8);
        file.Write(2 * count);
        for (var i = 0; i < count; i++) file.Write((short)(sample((double)i / rate) * short.MaxValue));
        return new SoundClip("test.wav", stream.ToArray());
    }
}
