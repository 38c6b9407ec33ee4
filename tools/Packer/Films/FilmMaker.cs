using FFMpegCore;
using FFMpegCore.Enums;
using FFMpegCore.Exceptions;
using FFMpegCore.Pipes;
using Packer.Making;
using SkiaSharp;

namespace Packer.Films;

/// <summary>Draws the frames of a film recipe and pipes them to ffmpeg, which makes an MP4 file of them.</summary>
static class FilmMaker
{
    const int FrameRate = 30;

    /// <summary>With one thread and without version tags, the same ffmpeg always writes the same bytes.</summary>
    const string Encoding =
        "-c:v libx264 -preset fast -crf 23 -pix_fmt yuv420p -threads 1 -c:a aac -b:a 64k -bitexact -movflags faststart -f mp4";

    /// <summary>The path of ffmpeg; empty on a machine without it.</summary>
    public static string Encoder => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Select(folder => Path.Combine(folder, OperatingSystem.IsWindows() ? "ffmpeg.exe" : "ffmpeg")).FirstOrDefault(File.Exists) ?? "";

    public static void Make(Job job)
    {
        var recipe = RecipeFile.Read<FilmRecipe>(job.Source);
        Check(recipe);
        if (Encoder == "")
        {
            job.Warn("the program ffmpeg is missing, so this film isn't made");
            return;
        }

        var pictures = new Dictionary<string, SKImage>();
        var output = Path.GetTempFileName();
        try
        {
            foreach (var path in recipe.Layers.Select(layer => layer.Picture).Distinct())
                pictures[path] = SKImage.FromEncodedData(Input(job, path).Read()) ?? throw new FormatException($"'{path}' is no picture");
            Encode(recipe, pictures, recipe.Sound == null ? null : Input(job, recipe.Sound).Path, output);
            job.Write(job.Stem + ".mp4", File.ReadAllBytes(output));
        }
        catch (FFMpegException error)
        {
            throw new FormatException($"ffmpeg can't make the film: {error.Message}", error);
        }
        finally
        {
            File.Delete(output);
            foreach (var picture in pictures.Values) picture.Dispose();
        }
    }

    static void Check(FilmRecipe recipe)
    {
        RecipeFile.CheckRange("width", recipe.Width, 16, 4096);
        RecipeFile.CheckRange("height", recipe.Height, 16, 4096);
        RecipeFile.CheckRange("seconds", recipe.Seconds, 0.1, 600);
        if ((recipe.Width | recipe.Height) % 2 != 0) throw new FormatException("width and height must be even");
        foreach (var (index, layer) in recipe.Layers.Index())
            if (layer.Start >= (layer.End ?? recipe.Seconds)) throw new FormatException($"layer {index + 1} must start before it ends");
    }

    static MadeFile Input(Job job, string path) =>
        !File.Exists(job.Uses(path)) ? throw new FormatException($"there is no file '{path}'")
        : job.Made(path) is [var first, ..] ? first : throw new FormatException($"nothing is made of '{path}'");

    static void Encode(FilmRecipe recipe, Dictionary<string, SKImage> pictures, string? sound, string output)
    {
        var arguments = FFMpegArguments.FromPipeInput(new Frames(recipe, pictures));
        if (sound != null) arguments.AddFileInput(sound);
        arguments.OutputToFile(output, overwrite: true,
            options => options.WithCustomArgument(FormattableString.Invariant($"-t {recipe.Seconds} {Encoding}")))
            .WithLogLevel(FFMpegLogLevel.Error)
            .ProcessSynchronously();
    }

    static void Draw(SKCanvas canvas, SKImage picture, FilmRecipe.Layer layer, float share)
    {
        var (from, to) = (layer.From, layer.To ?? layer.From);
        var scale = float.Lerp(from.Scale, to.Scale, share);
        var size = new SKSize(picture.Width * scale, picture.Height * scale);
        var place = SKRect.Create(new SKPoint(float.Lerp(from.X, to.X, share) - size.Width / 2,
            float.Lerp(from.Y, to.Y, share) - size.Height / 2), size);
        using var paint = new SKPaint
        {
            ColorF = new SKColorF(1, 1, 1, float.Lerp(from.Alpha, to.Alpha, share)).Clamp(), IsAntialias = true
        };
        canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }

    /// <summary>The film's frames as raw RGBA pixels, drawn while ffmpeg reads them.</summary>
    sealed class Frames(FilmRecipe recipe, Dictionary<string, SKImage> pictures) : IPipeSource
    {
        public string GetStreamArguments() => $"-f rawvideo -pix_fmt rgba -s {recipe.Width}x{recipe.Height} -r {FrameRate}";

        public Task WriteAsync(Stream pipe, CancellationToken cancel)
        {
            using var frame = new SKBitmap(recipe.Width, recipe.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(frame);
            for (var number = 0; number < Math.Round(recipe.Seconds * FrameRate); number++)
            {
                canvas.Clear(SKColors.Black);
                foreach (var layer in recipe.Layers)
                {
                    var share = ((double)number / FrameRate - layer.Start) / ((layer.End ?? recipe.Seconds) - layer.Start);
                    Draw(canvas, pictures[layer.Picture], layer, (float)Math.Clamp(share, 0, 1));
                }
                pipe.Write(frame.GetPixelSpan());
            }
            return Task.CompletedTask;
        }
    }
}
