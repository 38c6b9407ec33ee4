using System.Runtime.CompilerServices;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Xunit;

namespace Visual.Tests;

/// <summary>
/// Compares screenshots with the reference pictures in tests/Visual.Tests/Pictures. After a mismatch, out/pictures has NAME.png (the new
/// picture) and NAME.difference.png (the differing pixels). If the new one is right, copy it over the reference.
/// After a change of the whole look, a run with RENEW_PICTURES=1 does that for all; look at them before you commit.
/// They come from Linux. Other systems draw the edges of letters otherwise, so nothing is compared there.
/// </summary>
static class Pictures
{
    /// <summary>Graphics drivers round differently, and place edges a hair apart.</summary>
    const int ChannelTolerance = 16;
    const double PartTolerance = 0.002;

    public static void Check(string name, Texture drawn, [CallerFilePath] string here = "")
    {
        if (!OperatingSystem.IsLinux()) return;
        var tests = Path.GetDirectoryName(here)!;
        var kept = Path.Combine(tests, "Pictures", name + ".png");
        var output = Path.Combine(tests, "..", "..", "out", "pictures");
        var expected = File.Exists(kept) ? PictureFile.Read(File.ReadAllBytes(kept)) : null;
        var renews = Environment.GetEnvironmentVariable("RENEW_PICTURES") == "1";
        if (expected != null && expected.Width == drawn.Width && expected.Height == drawn.Height)
        {
            var difference = new Texture(drawn.Width, drawn.Height);
            var count = Compare(drawn.Pixels, expected.Pixels, difference.Pixels);
            if (count <= PartTolerance * drawn.Pixels.Length) return;
            Save(output, name, drawn);
            Save(output, name + ".difference", difference);
            if (!renews)
                Assert.Fail(
                    $"Picture '{name}' differs in {count} of {drawn.Pixels.Length} pixels: "
                        + $"look at out/pictures/{name}.png and {name}.difference.png");
        }
        Save(renews ? Path.GetDirectoryName(kept)! : output, name, drawn);
        if (!renews)
            Assert.Fail(
                $"There is no kept picture '{name}' of {drawn.Width} by {drawn.Height} pixels. "
                    + $"Look at out/pictures/{name}.png; if it is right, copy it to {kept}");
    }

    static int Compare(ReadOnlySpan<Color32> a, ReadOnlySpan<Color32> b, Span<Color32> difference)
    {
        var count = 0;
        for (var i = 0; i < a.Length; i++)
        {
            var apart = Math.Max(Math.Max(Math.Abs(a[i].R - b[i].R), Math.Abs(a[i].G - b[i].G)),
                Math.Max(Math.Abs(a[i].B - b[i].B), Math.Abs(a[i].A - b[i].A)));
            var differs = apart > ChannelTolerance;
            if (differs) count++;
            difference[i] = differs ? new Color32(255, (byte)(255 - apart), 0) : new Color32((byte)(a[i].R / 4), (byte)(a[i].G / 4),
                (byte)(a[i].B / 4));
        }
        return count;
    }

    static void Save(string folder, string name, Texture picture)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), PictureFile.ToPng(picture));
    }
}
