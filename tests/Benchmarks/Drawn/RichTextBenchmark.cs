/*
 * Times setting the text of a UIRichText against generating the layout of a similar plain text
 * with TextGenerator. Both sides use font size 20 and a width of 500, and neither runs a frame, so
 * the rich side's time is what the text setter itself does.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Engine;
using Engine.UI.Layout;
using Engine.UI.Texts;
using ZorvGame;

namespace Benchmarks.Drawn;

/// <summary>The battle's rich text against the engine's plain one.</summary>
static class RichTextBenchmark
{
    /// <summary>
    /// Length counts the tags too. A plain sentence has 62 characters and a marked-up one 90, so
    /// 1,000 characters hold 16 whole plain sentences but 11 rich ones. Repeat joins twenty copies,
    /// so a sentence needs at least 50 characters for its cut to stay in range.
    /// </summary>
    const int Times = 50, Length = 1000;

    public static void Run()
    {
        Host.Start(new HostOptions());
        var markup = Repeat("Your army has reached the <c=ff8800>northern gate</c> and <u>waits</u> <b>for orders.</b> ");
        var plain = Repeat("Your army has reached the northern gate and waits for orders. ");
        var label = RectTransform.Create("label").SceneObject.Add<UIRichText>();
        label.RectTransform.SizeDelta = new Vector2(500, 100);
        label.fontSize = 20;
        label.offCharX = 0;
        var generator = new TextGenerator();
        var settings = new TextSettings { FontSize = 20, VerticalOverflow = true, Extents = new Vector2(500, 0) };
        Ratio.Print($"parse and lay out {Times} rich texts of {Length} characters, against plain ones", () =>
        {
            for (var i = 0; i < Times; i++) label.text = markup[i % 2];
        }, () =>
        {
            for (var i = 0; i < Times; i++) generator.Generate(plain[i % 2], settings);
        });
        Host.Stop();
    }

    /// <summary>Two texts that alternate, because a repeated text would be cached.</summary>
    static string[] Repeat(string sentence) => [.. "12".Select(mark => (mark + string.Concat(Enumerable.Repeat(sentence, 20)))[..Length])];
}
