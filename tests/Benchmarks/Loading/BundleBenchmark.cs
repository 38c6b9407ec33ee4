/*
 * Measures the resource pools, the opening of bundles, and the frames that run while pictures and
 * glyphs load in the background. Run starts one host on a temporary folder and calls the four
 * parts in turn; they share that host and its pools. LongestFrame serves the two background parts:
 * it runs frames until the work is done and returns the slowest. The folder is deleted only after
 * the host has stopped.
 */
using System.IO.Compression;
using Benchmarks.Measuring;
using Client.Resources.Pools;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Objects;
using Engine.UI.Texts;
using Protocol.Files;
using SkiaSharp;

namespace Benchmarks.Loading;

/// <summary>Pooled hits, opening and decoding bundles, and what loading in the background costs the frames.</summary>
static class BundleBenchmark
{
    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("bundles-");
        Host.Start(new HostOptions { DataFolder = data.FullName });
        ResMgr.Init();
        Hits();
        Opening(data.FullName);
        LargePicture();
        Glyphs();
        Host.Stop();
        data.Delete(recursive: true);
    }

    static void Hits()
    {
        const int Rounds = 1000;
        var pool = ResMgr.pool_dic[POOL_TYPE.Prefab];
        var plain = Enumerable.Range(0, 60).ToDictionary(i => $"prefab/city/building_{i}", _ => new SceneObject("template"));
        var paths = plain.Keys.ToArray();
        // Each path is registered as its own hash before its object is added, and the plain
        // dictionary holds the same templates, so both sides look for the same things.
        foreach (var (path, template) in plain)
        {
            pool.UpdateAbObjHash(path, path);
            pool.AddObject(path, template);
        }
        Ratio.Print("pooled hits in a full pool, against two dictionary look-ups",
            () => ForAll(static path => ResMgr.Load(POOL_TYPE.Prefab, "ui", path, static _ => { }, true)),
            () => ForAll(path => GC.KeepAlive(ResMgr.pool_dic[POOL_TYPE.Prefab] == null ? null : plain[path])));

        for (var i = 0; i < 10; i++) Host.RunFrame();           // the first frames run static constructors
        // Counts this thread's allocations only, so work on other threads doesn't show in the
        // number.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) Host.RunFrame();
        Console.WriteLine($"1000 idle frames with 33 pools: {GC.GetAllocatedBytesForCurrentThread() - before} bytes allocated");

        void ForAll(Action<string> hit)
        {
            // 7 and 60 have no common factor, so every 60 calls hit each path once, in the order
            // 0, 7, 14 and so on, instead of walking through neighbours.
            for (var i = 0; i < Rounds * paths.Length; i++) hit(paths[i * 7 % paths.Length]);
        }
    }

    static void Opening(string folder)
    {
        // All 200 files have the same content but their own paths, so each is opened as a bundle
        // of its own.
        var bytes = Bundle(128);
        var files = Enumerable.Range(0, 200).Select(i => Path.Combine(folder, $"{i}.assetbundle")).ToList();
        files.ForEach(file => File.WriteAllBytes(file, bytes));
        Ratio.Print("200 bundles opened and decoded, against ZipArchive and SkiaSharp",
            () => files.ForEach(static file =>
            {
                var bundle = AssetBundle.Open(file);
                bundle.Load("picture");
                // Unloads the picture together with the bundle, so the objects of 200 files don't
                // pile up during a run.
                bundle.Unload(withObjects: true);
            }),
            () => files.ForEach(static file =>
            {
                using var zip = ZipFile.OpenRead(file);
                var png = new byte[zip.Entries[0].Length];
                using (var entry = zip.Entries[0].Open()) entry.ReadExactly(png);
                SKBitmap.Decode(png).Dispose();
            }));
    }

    static void LargePicture()
    {
        var bytes = Bundle(2048);
        // Holds the smallest of the rounds' longest frames, so a single disturbed round doesn't
        // decide the result. It starts at the largest value so that the first round replaces it.
        var longest = double.MaxValue;
        for (var round = 0; round < 5; round++)
        {
            var bundle = AssetBundle.Open(new MemoryStream(bytes), "large");
            var request = bundle.LoadLater("picture");
            longest = Math.Min(longest, LongestFrame(() => request.IsDone));
            bundle.Unload(withObjects: true);
        }
        Console.WriteLine(FormattableString.Invariant($"a picture of 2048 by 2048 in the background: longest frame {longest:0.00} ms"));
    }

    static void Glyphs()
    {
        // Takes the first 3000 characters from U+4E00 on that the font finds in a face other than
        // its first, with a real glyph.
        var characters = string.Concat(
            Enumerable.Range(0x4e00, 20_000).Where(c => Font.BuiltIn.Find(c) is { Face: > 0, Glyph: > 0 }).Take(3000).Select(c => (char)c));
        var face = Font.BuiltIn.Face(Font.BuiltIn.Find(characters[0]).Face).Typeface;
        var longest = double.MaxValue;
        using var desk = new SKBitmap(new SKImageInfo(32, 32, SKColorType.Alpha8));
        using var canvas = new SKCanvas(desk);
        using var paint = new SKPaint { IsAntialias = true };
        int[] sizes = [22, 20];
        Ratio.PrintMainThread("3000 glyphs drawn in advance at two sizes, against SkiaSharp alone",
            () =>
            {
                foreach (var size in sizes) GlyphWarmer.Add(Font.BuiltIn, characters, size);
                // Adding only queues the glyphs; the frames run until the warmer is idle, so this
                // side covers the whole job.
                longest = Math.Min(longest, LongestFrame(static () => !GlyphWarmer.IsBusy));
            },
            () =>
            {
                foreach (var size in sizes)
                {
                    using var font = new SKFont(face, size) { Subpixel = true, Hinting = SKFontHinting.Slight };
                    foreach (var character in characters) canvas.DrawText(character.ToString(), 2, 24, SKTextAlign.Left, font, paint);
                }
            },
            () =>
            {
                // Empties the atlas and SkiaSharp's own cache, since glyphs kept from an earlier
                // run would make the next one look cheaper.
                GlyphAtlas.Shared.Clear();
                SKGraphics.PurgeFontCache();
            });
        Console.WriteLine(FormattableString.Invariant($"    longest frame meanwhile {longest:0.00} ms"));
    }

    /// <summary>In milliseconds of the main thread's CPU time.</summary>
    static double LongestFrame(Func<bool> isDone)
    {
        // Stays 0 if the work is done before the first frame.
        double longest = 0;
        while (!isDone())
        {
            var start = ThreadTime.Milliseconds;
            Host.RunFrame();
            longest = Math.Max(longest, ThreadTime.Milliseconds - start);
        }
        return longest;
    }

    static byte[] Bundle(int side)
    {
        var picture = new Texture(side, side);
        // The casts keep the low byte, so red repeats every 256 pixels. At side 2048 the square
        // also wraps around from i = 46341 on, which does no harm here: the pixels only have to
        // vary, so that the PNG isn't trivial to decode.
        for (var i = 0; i < side * side; i++) picture.Pixels[i] = new Color32((byte)i, (byte)(i / side), (byte)(i * i >> 9));
        // The picture must be the first entry, because the ZipArchive side reads entry 0, while
        // the bundles load it by the name "picture".
        return Archive.Pack([new("picture.png", PictureFile.ToPng(picture))], static _ => true);
    }
}
