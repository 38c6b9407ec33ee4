using System.Diagnostics;
using Engine.UI.Layout;

namespace Engine.UI.Texts;

/// <summary>Draws glyphs into the shared atlas before any text needs them, a few in each frame. Main thread only.</summary>
public static class GlyphWarmer
{
    /// <summary>
    /// A small glyph has a picture for each quarter pixel at which it may stand. For an alphabet all of them are drawn;
    /// a longer text would fill the atlas that way, and gets only the pictures for whole pixels.
    /// </summary>
    const int LongestAlphabet = 500;

    static readonly TimeSpan s_budget = TimeSpan.FromMilliseconds(2);
    static readonly Queue<(Font Font, string Characters, int FontSize)> s_jobs = new();
    static int s_next;              // the index in the first job's characters

    public static bool IsBusy => s_jobs.Count > 0;

    /// <summary>The size is in canvas units, as a Text has it. The style is normal.</summary>
    public static void Add(Font font, string characters, int fontSize) => s_jobs.Enqueue((font, characters, fontSize));

    internal static void Run()
    {
        if (!IsBusy) return;
        var start = Stopwatch.GetTimestamp();
        var scale = PixelsPerUnit();
        while (s_jobs.TryPeek(out var job))
        {
            while (s_next < job.Characters.Length && job.Font != null)
            {
                if (Stopwatch.GetElapsedTime(start) > s_budget) return;
                System.Text.Rune.DecodeFromUtf16(job.Characters.AsSpan(s_next), out var character, out var length);
                s_next += length;
                var glyph = job.Font.Find(character.Value);
                if (glyph.Glyph == Font.NoGlyph) continue;
                var set = GlyphAtlas.Shared.Set(job.Font.Face(glyph.Face), job.FontSize * scale, FontStyle.Normal);
                for (var step = 0; step < (job.Characters.Length > LongestAlphabet ? 1 : set.Steps); step++) set.Get(glyph.Glyph, step);
            }
            s_jobs.Dequeue();
            s_next = 0;
        }
    }

    /// <summary>The scale of the canvas that fits itself to the screen.</summary>
    static float PixelsPerUnit()
    {
        foreach (var canvas in CanvasTree.Canvases)
            if (canvas.Get<CanvasScaler>() is not null) return canvas.DrawnPixelsPerUnit;
        return 1;
    }

    internal static void Clear()
    {
        s_jobs.Clear();
        s_next = 0;
    }
}
