/*
 * Compares the engine's layout of tagged text with bare SkiaSharp measuring of the same words,
 * which neither parses tags nor wraps lines.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Engine.UI.Texts;
using SkiaSharp;

namespace Benchmarks.Drawn;

/// <summary>A text of 500 characters with tags, wrapped to eight lines or so.</summary>
static class TextBenchmark
{
    const int Times = 200;

    public static void Run()
    {
        string[] words = ["Your ", "army ", "has ", "reached ", "the ", "<color=#ff8800>", "northern gate", "</color> ", "and waits ",
            "<b>", "for orders. ", "</b>"];
        var text = "";
        // One round of the words has 92 characters. Five rounds and the next five words make 486,
        // and the colour tag then ends the loop at 501, so the text closes with an opened tag.
        for (var i = 0; text.Length < 500; i++) text += words[i % words.Length];
        // Splitting at the brackets leaves the tags' insides among the pieces. They have no space
        // and at most 13 characters, as in color=#ff8800, so the filter drops them and keeps the
        // visible runs.
        var runs = Array.FindAll(text.Split('<', '>'), run => run.Contains(' ') || run.Length > 13);
        string[] texts = [text + "1", text + "2"];          // alternated, because a repeated text would be cached

        var generator = new TextGenerator();
        var settings = new TextSettings { FontSize = 20, RichText = true, VerticalOverflow = true, Extents = new Vector2(500, 0) };
        using var typeface = SKTypeface.FromStream(typeof(Font).Assembly.GetManifestResourceStream("NotoSans-Regular.ttf"));
        using var font = new SKFont(typeface, 20) { Subpixel = true };

        Ratio.Print($"lay out {Times} texts of 500 characters with tags, against measuring their runs with the glyph library alone", () =>
        {
            for (var i = 0; i < Times; i++) generator.Generate(texts[i % 2], settings);
        }, () =>
        {
            for (var i = 0; i < Times; i++)
                foreach (var run in runs) font.MeasureText(run);
        });
    }
}
