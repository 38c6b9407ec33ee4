using System.Text;
using Engine.Content;
using Packer.Making;
using Packer.Publishing;

namespace Packer.Bundles;

/// <summary>Refuses bundles that the client couldn't load as their author meant.</summary>
static class BundleRules
{
    /// <summary>Throws a FormatException with all mistakes of the first sort that it finds.</summary>
    /// <param name="resourceFolders">The built-in resources, to which bundles may refer.</param>
    public static void Check(List<PackageFile> files, string[] resourceFolders, Workshop workshop)
    {
        var bundles = files.FindAll(file => file.Name.EndsWith(AssetBundle.Ending, StringComparison.Ordinal));
        if (bundles.Count == 0) return;
        FolderSource[] resources = [.. resourceFolders.Select(folder => new FolderSource(folder))];
        var builtIn = new Lazy<AssetFolder>(() =>
            resources.Aggregate((AssetFolder?)null, (below, source) => new AssetFolder(source) { Below = below })!);

        // A bundle is checked again when it has changed, or the names of the resources, or the component classes.
        var version = Stamp.Digest(string.Join('\n', resources.SelectMany(source => source.Names)))
            + Maker.VersionOf<AssetBundle>() + typeof(Client.App.Const).Module.ModuleVersionId;
        var assets = Workshop.Each(bundles, bundle =>
        {
            var names = workshop.Convert(bundle.Installed, $"check {bundle.Name}",
                bytes => CheckAndListAssets(bytes, builtIn.Value), version);
            return Encoding.UTF8.GetString(names.Read()).Split('\n', StringSplitOptions.RemoveEmptyEntries)
                .Select(name => (Bundle: bundle, Name: name));
        });

        // A pool knows an asset by its bundle's folder and its own name, so the second bundle would be given the first one's object.
        string[] clashes =
        [
            .. assets.GroupBy(asset => (asset.Bundle.Package, asset.Bundle.Name[..(asset.Bundle.Name.LastIndexOf('%') + 1)], asset.Name),
                asset => asset.Bundle.Installed.Source)
                .Where(same => same.Count() > 1)
                .Select(same =>
                    $"{same.Last()}: it holds an asset named \"{same.Key.Name}\", as {same.First()} in the same folder does; rename one"),
        ];
        if (clashes.Length > 0) throw new FormatException(string.Join('\n', clashes));
    }

    /// <summary>Returns the assets' names in lower case, one to a line.</summary>
    static byte[] CheckAndListAssets(byte[] bytes, AssetFolder builtIn)
    {
        using var source = new ZipSource(new MemoryStream(bytes), "bundle");
        var bundle = new AssetFolder(source, isBundle: true);
        if (new BundleCheck(bundle, builtIn).FindMistakes() is [_, ..] mistakes) throw new FormatException(string.Join("\n  ", mistakes));
        // A file counts under the name of its first kind: "a.template.json" is the asset "a", though it can also be read as a text.
        var names = bundle.Files.DistinctBy(file => file.Name).Select(file => file.ShortName.ToLowerInvariant()).Distinct();
        return Encoding.UTF8.GetBytes(string.Join('\n', names) + '\n');
    }
}
