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
        string path = File.ReadAllText(job.Source).Trim();
        if (path.EndsWith(Ending, StringComparison.Ordinal)) throw new FormatException("a link can't lead to another link");
        if (job.Made(Find(job.Source, path)) is not [var file]) throw new FormatException($"\"{path}\" must give exactly one file");
        job.Write(job.Stem + file.Name[Math.Max(file.Name.IndexOf('.'), 0)..], file.Read());
    }

    static string Find(string link, string path)
    {
        for (var folder = Path.GetDirectoryName(link); folder != null; folder = Path.GetDirectoryName(folder))
            if (File.Exists(Path.Combine(folder, path))) return Path.Combine(folder, path);
        throw new FormatException($"no folder above it holds \"{path}\"");
    }
}
