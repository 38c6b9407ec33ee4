/*
 * Checks the sound engine by listening to the mixer's output. Most tests play generated clips of a
 * constant level, so that the greatest sample shows directly which voices are mixed and how loud;
 * sines serve for pitch and seams. The tests of compressed sound read sample files and, for the
 * Ogg cases, rewrite pages byte by byte and renew their check sums before decoding. Time passes
 * only through frames and the clock, and each call of Level itself takes four frames, which counts
 * wherever a test depends on how long a clip has played.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;
using Engine.Content;
using Engine.Frames;
using Engine.Objects;
using Engine.Sounds;
using Xunit;

namespace Engine.Tests.Sounds;

public sealed class MixerTests : Listening
{
    readonly SceneObject _speaker = new("speaker");

    /// <summary>
    /// Each call adds another source to the same object, so sounds started one after the other
    /// overlap instead of replacing each other.
    /// </summary>
    SoundSource Play(SoundClip clip, float volume = 1, bool loop = false)
    {
        var source = _speaker.Add<SoundSource>();
        source.Clip = clip;
        source.Volume = volume;
        source.Loop = loop;
        source.Play();
        return source;
    }

    static float GreatestJump(float[] samples) => samples.Zip(samples[1..], static (a, b) => MathF.Abs(a - b)).Max();

    /// <summary>
    /// The clip's level is 0.5. Volume 7 counts as 1 and NaN as silence. Distance matters just for
    /// placed sources: 30 halves the level, 60 silences it, and without a listener nothing is
    /// heard.
    /// </summary>
    [Theory]
    [InlineData(0.5f, false, false, null, 0.25f)]
    [InlineData(7f, false, false, 60f, 0.5f)]
    [InlineData(float.NaN, false, false, null, 0f)]
    [InlineData(1f, true, false, null, 0f)]
    [InlineData(1f, false, true, 0f, 0.5f)]
    [InlineData(1f, false, true, 30f, 0.25f)]
    [InlineData(1f, false, true, 60f, 0f)]
    [InlineData(1f, false, true, null, 0f)]
    public void Volume_muting_and_distance_decide_the_level(float volume, bool mute, bool placed, float? distance, float level)
    {
        if (distance is { } z)
        {
            // This one stands 45 away, which would give another level than expected, so the row
            // passes only if the newer listener counts.
            new SceneObject("older listener").Add<SoundListener>().Transform.Position = new Vector3(45, 0, 0);
            new SceneObject("listener").Add<SoundListener>().Transform.Position = new Vector3(0, 0, z);
        }
        var source = Play(TestSounds.Steady(1), volume);
        source.Mute = mute;
        source.Placed = placed;
        Assert.Equal(level, Level(), 0.001);
        Assert.True(source.IsPlaying);
    }

    [Theory]
    [InlineData(0.2, 22_050)]
    [InlineData(0.2, 96_000)]
    [InlineData(10.0, 22_050)]          // decoded while it plays
    public void A_loop_has_its_true_pitch_and_no_jump_at_its_seam(double seconds, int rate)
    {
        Play(TestSounds.Sine(seconds, rate, hertz: 200), loop: true);
        Frame();
        // Goes on to shortly before the clip's end, so that the second heard below runs over the
        // seam. The clips hold whole waves, 0.2 × 200 = 40, so a true seam is smooth.
        Frame(seconds - 0.1);
        var heard = Listen(1);
        // Counts the steps from below zero to zero or above, one per wave: 200 in a second, give
        // or take one at the edges.
        Assert.InRange(heard.Zip(heard[1..]).Count(static pair => pair is ( < 0, >= 0)), 199, 201);
        Assert.InRange(GreatestJump(heard), 0.012, 0.03);           // the sine's own steepest step is 0.013
    }

    [Fact]
    public void Forty_loud_voices_stay_within_one_and_the_quietest_are_left_out()
    {
        // Each source gets a clip of its own, since sources that begin the same clip together are
        // heard as one.
        var sources = Enumerable.Range(0, 40).Select(i => Play(TestSounds.Steady(1, i < 8 ? -0.99f : 0.99f))).ToArray();
        Assert.InRange(Level(), 0.95f, 1);

        // The eight negative voices are now the quietest. If they were mixed too, they would take
        // about 0.07 off the sum of the other 32, far more than the tolerance.
        for (var i = 0; i < 40; i++) sources[i].Volume = i < 8 ? 0.009f : 0.01f;
        Assert.Equal(32 * 0.0099, Level(), 0.001);
        Assert.All(sources, static source => Assert.True(source.IsPlaying));
    }

    [Fact]
    public void A_sound_that_begins_several_times_within_80_ms_is_heard_once_and_counts_as_played()
    {
        var clip = TestSounds.Steady(0.5, 0.4f);
        var sources = new[] { 0.5f, 1, 0.5f }.Select(volume => Play(clip, volume)).ToArray();
        // The loudest of the three is heard, 1 × 0.4, not the sum. Once it stops, one of the two
        // at half volume takes its place, hence 0.2.
        Assert.Equal(0.4, Level(), 0.001);
        sources[1].Stop();
        Assert.Equal(0.2, Level(), 0.001);
        // Two calls of Level have taken eight frames, about 133 ms, so this start is outside the
        // 80 ms and adds its own 0.4 to the 0.2.
        Play(clip);
        Assert.Equal(0.6, Level(), 0.001);
        Assert.Equal([true, false, true], sources.Select(static source => source.IsPlaying));
    }

    [Fact]
    public void A_paused_sound_is_heard_again_although_another_began_with_it()
    {
        var clip = TestSounds.Steady(0.5, 0.4f);
        var sources = new[] { Play(clip), Play(clip) };
        Frame(0.1);
        foreach (var source in sources)
        {
            source.Pause();
            // When the first source pauses, the other one, silent until now, takes over at the
            // same level. Silence comes only once both are paused.
            Assert.Equal(source == sources[0] ? 0.4 : 0, Level(), 0.001);
        }
        sources[1].Play();
        Frame();
        // Lets the second source play to its end. The first still has most of its half second
        // left, and must be heard although its start coincided with the other's.
        Frame(0.5);
        Assert.Equal(0, Level());
        sources[0].Play();
        Assert.Equal(0.4, Level(), 0.001);
    }

    [Fact]
    public void Many_effects_together_are_as_loud_as_two_and_a_loop_keeps_its_volume()
    {
        Play(TestSounds.Steady(1, 0.1f), loop: true);
        for (var i = 0; i < 8; i++) Play(TestSounds.Steady(1, 0.1f));
        Assert.Equal(0.1 + 8 * 0.1 / 2, Level(), 0.001);            // eight waves have the power of two at half their volume
    }

    [Fact]
    public void Changes_are_ramped_and_a_paused_sound_goes_on_where_it_was()
    {
        var source = Play(TestSounds.Steady(0.5));
        Listen(0.1);
        List<float> heard = [];
        // The third change does nothing but wait. Without the pause 0.7 seconds would pass, more
        // than the clip has; with it the sound has played 0.4 by the end of the fourth part and is
        // still heard there.
        foreach (var change in new Action[] { () => source.Volume = 0.4f, source.Pause, () => Assert.False(source.IsPlaying), source.Play,
            source.DestroyNow })
        {
            change();
            heard.AddRange(Listen(0.15));
        }
        Assert.InRange(GreatestJump([.. heard]), 0, 0.002);
        // Takes the last sample of each fifth, when the ramp is over.
        Assert.Equal([0.2, 0, 0, 0.2, 0], heard.Chunk(heard.Count / 5).Select(static part => Math.Round(part[^1], 2)));
    }

    [Fact]
    public void Real_time_says_what_plays_and_a_destroyed_clip_plays_on()
    {
        Clock.Scale = 0;
        var source = Play(TestSounds.Steady(1, 0.2f));
        source.PlayOnce(TestSounds.Steady(0.5, 0.3f));
        source.Clip!.DestroyNow();
        Assert.Equal(0.5, Level(), 0.001);
        Frame(0.5);
        Assert.Equal((0.2, true), (Math.Round(Level(), 3), source.IsPlaying));
        // Real time adds up to 4/60 + 0.5 + 4/60 + 0.4, about 1.03 seconds, just past the clip's
        // one second, though scaled time has stood still.
        Clock.Advance(0.4);
        Assert.False(source.IsPlaying);

        source.Enabled = false;
        source.Clip = TestSounds.Steady(1);
        source.PlayOnEnable = true;
        source.Play();
        Assert.Equal(0, Level());
        source.Enabled = true;
        Assert.Equal(0.5, Level(), 0.001);
    }

    [Theory]
    [InlineData("sounds/chime", ".ogg", 1.2)]
    [InlineData("sounds/click", ".mp3", 0.25)]          // its frames are a bit longer than the sound
    public void Compressed_sounds_are_alike_decoded_at_once_and_while_they_loop(string path, string ending, double seconds)
    {
        AddSharedResources();
        var clip = Resources.Load<SoundClip>(path)!;
        Assert.Equal(seconds, clip.Length, 0.11);
        var file = File.ReadAllBytes(Path.Combine(Folders.Content, "../samples/shared/resources", path + ending));
        // With decodeBelow at 0 the sound is decoded while it plays, to be compared with the
        // clip's frames, which were decoded at once.
        var sound = new SoundData(path, () => ending == ".ogg" ? new VorbisDecoder(file) : new Mp3Decoder(file), decodeBelow: 0);
        var stream = sound.OpenStream()!;
        var frames = new Vector2[3 * clip.Data.Frames!.Length];
        stream.Loop = true;
        // Going to the middle and back shows that a decoder already in use can return to its
        // start.
        stream.Seek(seconds / 2);
        stream.Seek(0);
        Assert.Equal(frames.Length, stream.Read(frames));

        static double Energy(Vector2[] sound) => sound.Average(static frame => frame.LengthSquared());
        // The energy is a mean per frame, so three rounds can be compared with one. Gaps or noise
        // at the seams would shift it.
        Assert.InRange(Energy(frames) / Energy(clip.Data.Frames), 0.9, 1.1);
    }

    /// <summary>The length is that of the last page, and the comments stand on the second.</summary>
    [Theory]
    [InlineData("OggS", 6, 100, 100)]
    [InlineData("\x03vorbis", 7, int.MaxValue, null)]
    public void A_crafted_sound_is_read_to_its_end_or_refused(string mark, int offset, int number, int? frames)
    {
        var file = File.ReadAllBytes(Path.Combine(Folders.Content, "../samples/shared/resources/sounds/chime.ogg"));
        var at = file.AsSpan().LastIndexOf(Encoding.Latin1.GetBytes(mark));
        // Behind "OggS" this is the low half of the page's place, the count of frames up to its
        // end. Behind the comment mark it is the length of the first text, far beyond the file.
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at + offset), number);
        // Finds the start of the page that holds the mark; the 4 extra bytes let a mark that is
        // itself "OggS" be found. The sum is renewed so that the changed number, not a stale sum,
        // is what gets tested.
        SumPage(file.AsSpan(file.AsSpan(0, at + 4).LastIndexOf("OggS"u8)));

        var read = 0;
        var error = Record.Exception(() => read = new Resampler(new VorbisDecoder(file)).Read(new Vector2[Mixer.Rate]));
        Assert.Equal(frames == null, error is FormatException);
        // The resampler may turn 100 frames into more, hence the range. An error of another kind
        // leaves read at 0 and fails here when frames are expected.
        Assert.InRange(read, frames ?? 0, 5 * (frames ?? 0));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5)]
    [InlineData(1.15)]
    [InlineData(1.2)]
    public void A_sound_goes_on_from_any_place(double seconds)
    {
        var decoder = new VorbisDecoder(File.ReadAllBytes(Path.Combine(Folders.Content, "../samples/shared/resources/sounds/chime.ogg")));
        decoder.Seek(seconds);
        var frames = 0;
        for (var rest = new float[512]; decoder.Read(rest) is > 0 and var count;) frames += count;
        Assert.Equal((decoder.Length - seconds) * decoder.Rate, frames, 1.0);
    }

    /// <summary>A cover picture makes the comments so long that they go on in the next page. Here, a short first page does that.</summary>
    [Fact]
    public void A_sound_may_have_long_comments()
    {
        const int Head = 58, Comments = 300;                // the first page, which stays; and the length of the only comment
        var file = File.ReadAllBytes(Path.Combine(Folders.Content, "../samples/shared/resources/sounds/chime.ogg"));
        var page = file.AsSpan(Head);
        var rest = page[(27 + page[26] + page[27])..];      // behind the old comments
        // That makes 7 + 4 + 4 + 4 + 300 + 1 = 320 bytes, more than the 255 that one size byte can
        // tell.
        byte[] comments = [.. "\x03vorbis"u8, 0, 0, 0, 0, 1, 0, 0, 0, .. BitConverter.GetBytes(Comments), .. new byte[Comments], 1];
        // A last size of 255 says that the packet isn't finished, so its remaining 65 bytes are
        // looked for in the next page.
        byte[] first = [.. page[..26], 1, 255, .. comments[..255]];
        byte[] second = [.. page[..27], (byte)(comments.Length - 255), .. page.Slice(28, page[26] - 1), .. comments[255..], .. rest];
        second[5] = 1;                                      // it goes on with a packet
        SumPage(first);
        SumPage(second);
        Assert.Equal(new VorbisDecoder(file).Length, new VorbisDecoder([.. file[..Head], .. first, .. second]).Length);
    }

    /// <summary>Whoever cuts off the start without encoding the sound anew takes as many frames from the places in all pages.</summary>
    [Theory]
    [InlineData(1000)]
    [InlineData(12_400)]                // nearly the whole first page
    public void A_sound_without_its_start_is_read_from_the_cut_to_its_end(int lost)
    {
        var file = File.ReadAllBytes(Path.Combine(Folders.Content, "../samples/shared/resources/sounds/chime.ogg"));
        var start = file.AsSpan().LastIndexOf("OggS"u8);
        // With 1000 lost, the first page claims to end at 11416 while its packets still give 12416
        // frames. The decoder has to drop the surplus at the start, not at the end.
        Assert.Equal(Without(0)[lost..], Without(lost));

        float[] Without(int cut)
        {
            var page = file.AsSpan(start);
            var packets = page[26];
            // Splits the last page in two between packets, since the cut shows only if a page that
            // isn't the last tells its place.
            var half = packets / 2;
            var sizes = page.Slice(27, packets);
            var sound = page[(27 + packets)..];
            var middle = 0;
            foreach (var size in sizes[..half]) middle += size;
            byte[] first = [.. page[..26], (byte)half, .. sizes[..half], .. sound[..middle]];
            byte[] second = [.. page[..26], (byte)(packets - half), .. sizes[half..], .. sound[middle..]];
            first[5] = 0;                                   // no longer the last page
            second[18]++;                                   // the page's number
            BinaryPrimitives.WriteInt64LittleEndian(first.AsSpan(6), 12416 - cut);
            BinaryPrimitives.WriteInt64LittleEndian(second.AsSpan(6), 26460 - cut);
            SumPage(first);
            SumPage(second);
            var decoder = new VorbisDecoder([.. file[..start], .. first, .. second]);
            var heard = new List<float>();
            for (var part = new float[512]; decoder.Read(part) is > 0 and var count;) heard.AddRange(part[..count]);
            return [.. heard];
        }
    }

    /// <summary>Renews the check sum of an Ogg page.</summary>
    static void SumPage(Span<byte> page)
    {
        // The sum covers its own four bytes as zeros, so they are cleared first.
        page[22..26].Clear();
        var sum = 0u;
        var length = 27 + page[26];
        foreach (var size in page.Slice(27, page[26])) length += size;
        foreach (var value in page[..length])
        {
            sum ^= (uint)value << 24;
            // The top bit decides whether the constant is mixed in: 0x80000000 shifts to 0 and
            // becomes 0x04C11DB7, while 1 just becomes 2.
            for (var bit = 0; bit < 8; bit++) sum = sum << 1 ^ (sum >> 31) * 0x04C11DB7;
        }
        BinaryPrimitives.WriteUInt32LittleEndian(page[22..], sum);
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        Play(TestSounds.Sine(10, 8000, 200), loop: true);
        Play(TestSounds.Sine(0.1, 22_050, 200), loop: true);
        // Lets both voices start and settle first, so that only steady mixing is measured. The
        // buffer is likewise made outside the measured call.
        Level();
        var samples = new float[Mixer.Rate];
        Assert.Equal(0, LeastAllocation(() =>
        {
            SoundPass.Mixer.Mix(samples);
            SoundPass.Run();
        }));
    }
}
