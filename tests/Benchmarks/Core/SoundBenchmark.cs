/*
 * Measures sound mixing and film playback, each against a yardstick. RunMixer mixes one second of
 * 32 looping noise voices in blocks of a hundredth of a second, and Add does the bare arithmetic
 * on the same noise, decoded beforehand. RunFilm has ffmpeg make a test film of ten seconds, then
 * plays it in a loop on a host whose clock it advances by hand.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Benchmarks.Measuring;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Sounds;
using Engine.Videos;

namespace Benchmarks.Core;

static class SoundBenchmark
{
    const int Voices = 32;

    /// <summary>
    /// A second of 30 effects and two tunes that are decoded while they play, against a plain loop that adds as many samples with a factor.
    /// </summary>
    public static void RunMixer()
    {
        var mixer = new Mixer();
        var sounds = new float[Voices][];
        for (var i = 0; i < Voices; i++)
        {
            // 22,050 mono samples of two bytes are one second; the index as seed repeats the same
            // noise in each run.
            var noise = new byte[2 * 22_050];
            new Random(i).NextBytes(noise);
            SoundData Data(double decodeBelow) =>
                new("noise", () => new PcmDecoder(noise, 22_050, channels: 1, sampleSize: 2), decodeBelow);
            sounds[i] = MemoryMarshal.Cast<Vector2, float>(Data(10).Frames).ToArray();
            mixer.Add(new Voice(Data(i < 2 ? 0 : 10)) { Volume = 0.03f, Loop = true });
        }
        // Two floats for each stereo frame, so 100 blocks make up one second.
        var block = new float[2 * Mixer.Rate / 100];
        Ratio.PrintMainThread("32 voices, to a plain loop", () =>
        {
            for (var i = 0; i < 100; i++) mixer.Mix(block);
        }, () =>
        {
            // Each array must hold a full second of stereo floats, or AsSpan throws.
            for (var at = 0; at < 2 * Mixer.Rate; at += block.Length)
            {
                Array.Clear(block);
                foreach (var sound in sounds) Add(sound.AsSpan(at, block.Length), block);
            }
        });
    }

    /// <summary>The main thread's time for a frame while a film of 640×360 plays, against the whole frame at 60 a second.</summary>
    public static void RunFilm()
    {
        Host.Start(new HostOptions());
        var path = Path.Combine(Folders.Temporary, "benchmark.mp4");
        // The player needs a finished file, hence the wait; -y overwrites one that a failed run
        // left behind.
        using (var ffmpeg = Process.Start("ffmpeg",
            ["-v", "error", "-y", "-f", "lavfi", "-i", "testsrc=s=640x360:r=60:d=10", "-pix_fmt", "yuv420p", path])) ffmpeg.WaitForExit();
        var player = new SceneObject("screen").Add<VideoPlayer>();
        player.Address = path;
        player.Loop = true;
        player.Play();
        var time = FrameTime.Measure(static () =>
        {
            Clock.Advance(1.0 / 60);
            Host.RunFrame();
        });
        // Without a playing film the frames would be cheap and the result meaningless.
        if (!player.IsPlaying) throw new InvalidOperationException("The film doesn't play");
        FrameTime.Print("a new film picture in each frame, without the driver, to a frame at 60 a second", time, 1000.0 / 60);
        File.Delete(path);
        Host.Stop();
    }

    /// <summary>
    /// The factor equals the voices' Volume, so both sides scale alike.
    /// </summary>
    static void Add(ReadOnlySpan<float> sound, Span<float> sum)
    {
        for (var i = 0; i < sum.Length; i++) sum[i] += sound[i] * 0.03f;
    }
}
