/*
 * Collects the files of all layers into one sorted list. For each layer, Gather takes the folders
 * that Origins names, has their files made and keeps one file for each package and name. Only the
 * files that are left then get their rule and become PackageFiles. List names the sources without
 * making them, from which Tally reckons the amount of work.
 */
using Packer.Fight;
using Packer.Films;
using Packer.Making;

namespace Packer.Publishing;

/// <summary>Finds and makes the files of all packages.</summary>
static class PackageSources
{
    /// <summary>Sorted by package and key. A later layer's file replaces an earlier layer's of the same name.</summary>
    public static List<PackageFile> Gather(string[] layers, PackageRules rules, Workshop workshop)
    {
        var chosen = new Dictionary<(string Package, string Name), MadeFile>();
        foreach (var layer in layers)
        {
            var files = Workshop.Each([.. Origins(layer, workshop)], origin => origin.Make().Select(file => (origin.Package, File: file)));
            foreach (var same in files.GroupBy(found => (found.Package, PackageFile.NameOf(found.File.Name)), found => found.File))
            {
                // In one layer, "UI/A.png" and "ui/a.png" would both become "ui%a.png" with
                // nothing to choose between them. Across layers the same clash is a replacement.
                if (same.ToArray() is [var first, var second, ..])
                    throw new FormatException(
                        $"{second.Source}: it would be \"{same.Key.Item2}\" of the package \"{same.Key.Package}\", as {first.Source} is; "
                            + "rename one");
                chosen[same.Key] = same.First();
            }
        }
        // The rule is matched against the made file's own name, which still has its "/", not
        // against the name in the key.
        var all = Workshop.Each<KeyValuePair<(string Package, string Name), MadeFile>, PackageFile>([.. chosen], pair =>
            [PackageFile.From(pair.Key.Package, pair.Value, rules.For(pair.Key.Package, pair.Value.Name), workshop)]);
        FightFiles.AddTo(all, layers, rules, workshop);
        // The archives' lists follow this order, and their MD5 decides whether an archive is
        // packed again, so the order must not vary between runs or cultures.
        return [.. all.OrderBy(file => file.Package, StringComparer.Ordinal).ThenBy(file => file.Key, StringComparer.Ordinal)];
    }

    /// <summary>The sources that something is made of.</summary>
    public static IEnumerable<string> List(string[] layers)
    {
        var folders = layers.SelectMany(static layer => Makers.Folders.SelectMany(maker => Find(layer, maker.Source)));
        var entries = layers.SelectMany(static layer => Find(layer, "packages"))
            .SelectMany(static folder => Directory.EnumerateFileSystemEntries(folder, "*", SearchOption.AllDirectories));
        return folders.Concat(entries.Where(static path => !Path.GetFileName(path).StartsWith('.') && Makers.For(path) != null));
    }

    /// <summary>
    /// Nothing is made here: each pair carries a call that makes the folder's files once it is
    /// invoked.
    /// </summary>
    static IEnumerable<(string Package, Func<List<MadeFile>> Make)> Origins(string layer, Workshop workshop)
    {
        // A film keeps one processor busy for as long as the others need for all the rest, so it is begun first.
        foreach (var folder in Find(layer, "packages/*").OrderByDescending(HasFilm))
            yield return (Path.GetFileName(folder), () => workshop.Files(folder));
        foreach (var maker in Makers.Folders)
            foreach (var folder in Find(layer, maker.Source))
                yield return (maker.Package, () => workshop.Make(maker, folder, Path.GetFileName(folder)));
    }

    static bool HasFilm(string folder) =>
        Directory.EnumerateFiles(folder, "*" + FilmMaker.Ending, SearchOption.AllDirectories).Any();

    static IEnumerable<string> Find(string layer, string pattern)
    {
        string path = Path.GetFullPath(pattern, layer), parent = Path.GetDirectoryName(path)!;
        // A layer need not have every folder, and enumerating a missing one would raise an
        // exception.
        if (!Directory.Exists(parent)) return [];
        return Directory.EnumerateDirectories(parent, Path.GetFileName(path), new EnumerationOptions()).Order(StringComparer.Ordinal);
    }
}
