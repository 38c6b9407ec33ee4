using Engine.Content;
using Packer.Making;
using Protocol.Files;

namespace Packer.Bundles;

/// <summary>Packs a folder NAME.bundle into NAME.assetbundle: a plain ZIP file of what is made of the folder's files.</summary>
static class BundleMaker
{
    /// <summary>Files of these kinds are compressed already, so archives store them as they are.</summary>
    public static readonly string[] CompressedEndings = [".png", ".jpg", ".webp", ".ogg", ".mp3", ".mp4"];

    public static void Make(Job job) =>
        job.Write(job.Stem + AssetBundle.Ending, Pack(job.Files().Select(file => KeyValuePair.Create(file.Name, file.Read()))));

    /// <summary>For makers that build a bundle from something other than a folder. The keys are paths with "/" and ending.</summary>
    public static byte[] Pack(IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        var sorted = files.OrderBy(file => file.Key, StringComparer.Ordinal).ToArray();
        if (sorted.Length == 0) throw new FormatException("the bundle holds no file");
        if (sorted.GroupBy(file => file.Key, StringComparer.OrdinalIgnoreCase).FirstOrDefault(same => same.Count() > 1) is { } twins)
            throw new FormatException($"two of its files would be \"{twins.Key}\"; rename one");
        return Archive.Pack(sorted, name => CompressedEndings.Contains(Path.GetExtension(name).ToLowerInvariant()));
    }
}
