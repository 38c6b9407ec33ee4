using System.Globalization;
using Engine.Sounds;
using FFMpegCore;

namespace Engine.Videos;

/// <summary>
/// Reads an MP4 file with the programs ffprobe and ffmpeg, which run without a shell. All methods block, so they are for a worker thread.
/// They throw if a program is missing or the file is damaged; cancelling ends the child process.
/// </summary>
sealed class FilmFile(string path, CancellationToken cancel)
{
    /// <summary>Without these options a file could be a play list that makes ffmpeg open other files, or network addresses.</summary>
    const string OnlyThisFile = "-protocol_whitelist file -f mp4";

    const int GreatestSide = 8192;          // pixels

    /// <summary>Known once the facts are read.</summary>
    public bool HasSound { get; private set; }

    /// <summary>
    /// The full path of a film that may be played. Addresses come from scripts, so only files in the client's folders are allowed.
    /// </summary>
    public static string Check(string address)
    {
        if (address == "") throw new IOException("It has no address: perhaps no package holds it");

        // A quote, or a backslash before the closing quote, would let the path add arguments to ffmpeg's command line.
        var path = Path.IsPathFullyQualified(address) && !address.Contains('"') && !address.EndsWith('\\') ? Path.GetFullPath(address) : "";
        if (!IsInside(path, Folders.Content) && !IsInside(path, Folders.Data))
            throw new IOException("Only files in the content or data folder are played");
        return File.Exists(path) ? path : throw new IOException("There is no such file");
    }

    /// <summary>A link on the way counts as outside.</summary>
    static bool IsInside(string path, string folder)
    {
        folder = Path.TrimEndingDirectorySeparator(folder);
        if (!path.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return false;
        for (var at = path; at.Length > folder.Length; at = Path.GetDirectoryName(at)!)
            if (new FileInfo(at).LinkTarget != null) return false;
        return true;
    }

    /// <summary>Reads the film's facts, without its sound.</summary>
    public FilmFacts ReadFacts()
    {
        var media = FFProbe.AnalyseAsync(path, FilmPrograms.OptionsFor("ffprobe"), OnlyThisFile, cancel).GetAwaiter().GetResult();
        if (media.PrimaryVideoStream is not { Width: > 0 and int width, Height: > 0 and int height } video
            || width > GreatestSide || height > GreatestSide)
            throw new FormatException($"It has no pictures of at most {GreatestSide} pixels a side");
        var rate = video.AverageFrameRate;
        var count = (int)Math.Round(video.Duration.TotalSeconds * rate);
        if (!double.IsFinite(rate) || count <= 0) throw new FormatException("It has no frame rate or no length");
        HasSound = media.PrimaryAudioStream != null;
        return new FilmFacts(width, height, rate, count, Sound: null);
    }

    /// <summary>Decodes the film once. The reader gets RGBA pictures at a constant rate, each with its lowest row first.</summary>
    public void ReadPictures(FilmFacts facts, Action<Stream> reader)
    {
        FormattableString filters = $"fps={facts.FrameRate:R},scale={facts.Width}:{facts.Height},vflip";
        Decode($"-an -vf {filters} -frames:v {facts.FrameCount} -pix_fmt rgba -f rawvideo", reader);
    }

    /// <summary>Reads the whole sound. It is cut or padded to the pictures' length, so that both stay together in a loop.</summary>
    public SoundData ReadSound(double seconds)
    {
        var samples = new MemoryStream();
        Decode($"-vn -af apad -t {seconds:0.######} -ac 2 -ar {Mixer.Rate} -f s16le", pipe => pipe.CopyTo(samples));
        var bytes = samples.ToArray();
        return new SoundData(path, () => new PcmDecoder(bytes, Mixer.Rate, channels: 2, sampleSize: 2), decodeBelow: 0);
    }

    void Decode(FormattableString output, Action<Stream> reader)
    {
        var options = output.ToString(CultureInfo.InvariantCulture);
        FilmPrograms.RunFfmpeg([.. $"-xerror {OnlyThisFile} -i".Split(' '), path, .. options.Split(' '), "-"],
            ffmpeg => reader(ffmpeg.StandardOutput.BaseStream), cancel);
    }
}
