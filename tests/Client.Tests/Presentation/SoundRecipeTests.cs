using System.Runtime.InteropServices;
using Engine;
using Packer.Making;
using Packer.Sounds;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class SoundRecipeTests : Headless
{
    static byte[] Make(string kind, string instrument, params string[] lines)
    {
        var recipe = Path.Combine(Folders.Temporary, "test.sound.json");
        File.WriteAllText(recipe, $$"""
            { {{kind}} "instruments": { "i": { {{instrument}} } }, "lines": [{{string.Concat(lines.Select(notes => $$"""{ "instrument": "i", "notes": "{{notes}}" },"""))}}] }
            """);
        return SourceErrors.Naming(recipe, () => SoundMaker.Make(recipe));
    }

    static double[] Samples(byte[] wav) =>
        [.. MemoryMarshal.Cast<byte, short>(wav.AsSpan(44)).ToArray().Select(static sample => sample / 32767.0)];

    [Theory]
    [InlineData("sine", "A4", 440)]
    [InlineData("triangle", "Bb2", 116.5)]
    [InlineData("string", "F#4", 370)]
    public void An_effect_has_its_pitch_and_always_the_same_bytes(string wave, string note, double hertz)
    {
        var wav = Make("", $"\"wave\": \"{wave}\", \"lowPass\": 400", note + ":2");
        Assert.Equal(wav, Make("", $"\"wave\": \"{wave}\", \"lowPass\": 400", note + ":2"));
        var second = Samples(wav)[SoundMaker.Rate..(2 * SoundMaker.Rate)];
        Assert.Equal(hertz, second.Zip(second[1..]).Count(static pair => pair is ( < 0, >= 0)), 1.5);
    }

    /// <summary>The peak of a steady sine is 3 dB above its mean.</summary>
    [Theory]
    [InlineData("", "A4:0.01", -6)]
    [InlineData("", "A4:2", -20 + 3)]
    [InlineData("\"volume\": 0.5,", "A4:2", -20 + 3 - 6)]
    public void An_effect_is_levelled_by_its_peak_or_by_its_loudest_part(string kind, string notes, double peak) =>
        Assert.Equal(peak, 20 * Math.Log10(Samples(Make(kind, "\"wave\": \"sine\"", notes)).Max(Math.Abs)), 0.1);

    [Fact]
    public void A_tune_has_its_mean_and_rings_on_across_its_seam()
    {
        var tune = Samples(Make("\"tune\": true, \"tempo\": 120,", "\"wave\": \"sine\", \"release\": 0.4", "- | [C3 G3]:3", "-:2"));
        Assert.Equal(2 * SoundMaker.Rate, tune.Length);
        Assert.Equal(-24, 10 * Math.Log10(tune.Average(static sample => sample * sample)), 0.01);
        Assert.True(tune[..1000].Max() > 0.05, "The last chord's release lies in the rest at the beginning");
        Assert.Equal(tune[^1], tune[0], 0.01);
    }

    [Theory]
    [InlineData("\"wave\": \"sine\"", "C4 H4:2", "line 2: note 2, 'H4:2'")]
    [InlineData("\"wave\": \"sine\"", "[C4 E4", "line 2: note 1, '[C4'")]
    [InlineData("\"wave\": \"sine\"", "C4:3", "line 2: its 3 beats")]
    [InlineData("\"wave\": \"sine\", \"sustain\": 2", "C4", "sustain of the instrument 'i'")]
    [InlineData("\"wave\": \"saw\"", "C4", "wave")]
    public void A_mistake_names_file_line_and_note(string instrument, string notes, string message)
    {
        var error = Assert.Throws<FormatException>(() => Make("\"loop\": true,", instrument, "C4:4", notes));
        Assert.Contains("test.sound.json", error.Message);
        Assert.Contains(message, error.Message);
    }
}
