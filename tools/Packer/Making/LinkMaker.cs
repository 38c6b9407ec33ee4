namespace Packer.Making;

/// <summary>
/// Lets several bundles hold one source. A file NAME.link contains a path below the content folder, and stands for
/// what is made of that source, renamed to NAME with its own ending: "snd_hit.link" becomes "snd_hit.wav".
/// </summary>
static class LinkMaker
{
    public const string Ending = ".link";

    public static void Make(Job job)
    {
        var path = File.ReadAllText(job.Source).Trim();
        if (path == "") throw new FormatException("it needs the path of a source");
        if (path.EndsWith(Ending, StringComparison.Ordinal)) throw new FormatException("a link can't lead to another link");
        if (job.Made(Find(job, path)) is not [var file]) throw new FormatException($"\"{path}\" must give exactly one file");
        job.Write(job.Stem + file.Name[Math.Max(file.Name.IndexOf('.'), 0)..], file.Read());
    }

    /// <summary>The places without the file count as inputs too, because a file that appears in one would win.</summary>
    static string Find(Job job, string path)
    {
        for (var folder = Path.GetDirectoryName(job.Source); folder != null; folder = Path.GetDirectoryName(folder))
        {
            var place = Path.Combine(folder, path);
            if (Directory.Exists(place)) throw new FormatException($"\"{path}\" is a folder, but a link needs a file");
            if (File.Exists(job.Uses(place))) return place;
        }
        throw new FormatException($"no folder above it holds \"{path}\"");
    }
}
