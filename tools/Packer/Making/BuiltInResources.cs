/*
 * Makes files from the sources of the content folder and of the samples beside it, reusing cached
 * results where the workshop has them. Make gathers the whole list before PutBesideSource writes
 * anything, so the folder walk in Sources never meets files from the same run.
 */
using Packer.Models;
using Packer.Pictures;
using Packer.Sounds;
using Protocol.Files;

namespace Packer.Making;

/// <summary>Makes the resources that the program finds beside their sources: the built-in ones, and those of the samples.</summary>
static class BuiltInResources
{
    static readonly string[] s_endings = [".svg", Recipe.Ending, SoundMaker.Ending];

    static readonly Maker s_icon = new("the program's icon", IconFile.Make);
    static readonly Maker s_emoji = new("the older kit's emoji", EmojiMaker.MakeKitAtlas);

    public static void Make(string content)
    {
        // Path.GetFullPath accepts only a full path as its base, which Sources relies on.
        content = Path.GetFullPath(content);
        var workshop = new Workshop(
            Workshop.CacheOf(content), static text => Console.Error.WriteLine($"warning: {text}"), Workshop.SpareCache);
        List<MadeFile> made =
        [
            .. workshop.Make(s_icon, Path.Combine(content, "resources", "texture", "icon.svg"), "icon"),
            .. workshop.Make(s_emoji, Path.Combine(content, "emoji"), ""),
            .. Sources(content).SelectMany(source => workshop.Make(source)),
        ];
        made.ForEach(PutBesideSource);
    }

    /// <summary>
    /// The samples folder must exist, but an owner without "resources" is skipped. Endings must
    /// match in case.
    /// </summary>
    static IEnumerable<string> Sources(string content) =>
        Directory.GetDirectories(Path.GetFullPath("../samples", content)).Append(content)
            .Select(static owner => Path.Combine(owner, "resources")).Where(Directory.Exists)
            .SelectMany(FolderWalk.Files).Select(static file => file.FullName)
            .Where(static file => Array.Exists(s_endings, ending => file.EndsWith(ending, StringComparison.Ordinal)));

    static void PutBesideSource(MadeFile made)
    {
        // The ".." drops the source's own name: "/c/resources/a/icon.svg" and "icon.png" give
        // "/c/resources/a/icon.png".
        var path = Path.GetFullPath($"../{made.Name}", made.Source);
        // An equal digest leaves the file and its time untouched.
        if (File.Exists(path) && MadeFile.Plain(path).Md5 == made.Md5) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        WholeFile.Write(path, made.Read(), flush: false);
    }
}
