using System.Text.Json;
using Client.UI.Framework;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Packer.Making;
using Packer.Publishing;

namespace Packer.Bundles;

/// <summary>Refuses bundles that the client couldn't load as their author meant.</summary>
static class BundleRules
{
    /// <summary>The package whose atlases the client brings when a sprite names one.</summary>
    const string AtlasPackage = "spriteatlas";

    /// <summary>What a bundle holds and needs.</summary>
    /// <param name="Assets">The assets' names in lower case.</param>
    /// <param name="Sprites">Each sprite of its atlases, as AtlasKey writes it.</param>
    /// <param name="AtlasUses">The sprites that it takes from atlases.</param>
    sealed record Contents(string[] Assets, string[] Sprites, AtlasUse[] AtlasUses);

    sealed record CheckedBundle(PackageFile File, Contents Contents)
    {
        public string Source => File.Installed.Source;
    }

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
        var checkedBundles = Workshop.Each(bundles, bundle =>
        {
            var contents = workshop.Convert(bundle.Installed, $"check {bundle.Name}", bytes => Check(bytes, builtIn.Value), version);
            return new[] { new CheckedBundle(bundle, JsonSerializer.Deserialize<Contents>(contents.Read())!) };
        });
        Refuse(Clashes(checkedBundles));
        Refuse(checkedBundles.Where(LacksWindow).Select(static bundle =>
            $"{bundle.Source}: a window's template has the name of its folder; "
                + $"call it {Path.GetFileNameWithoutExtension(bundle.Source)}.template.json"));
        Refuse(MissingSprites(checkedBundles));
    }

    static void Refuse(IEnumerable<string> mistakes)
    {
        if (string.Join('\n', mistakes) is not "" and var text) throw new FormatException(text);
    }

    /// <summary>
    /// A pool knows an asset by its bundle's folder and its own name, so the second bundle would be given the first one's object.
    /// </summary>
    static IEnumerable<string> Clashes(List<CheckedBundle> bundles) =>
        from bundle in bundles
        let folder = bundle.File.Name[..(bundle.File.Name.LastIndexOf('%') + 1)]
        from name in bundle.Contents.Assets
        group bundle.Source by (bundle.File.Package, folder, name) into same
        where same.Count() > 1
        select $"{same.Last()}: it holds an asset named \"{same.Key.name}\", as {same.First()} in the same folder does; rename one";

    /// <summary>Whether a script that opens the window would find nothing in its bundle.</summary>
    static bool LacksWindow(CheckedBundle bundle)
    {
        var name = bundle.File.Name[(bundle.File.Name.LastIndexOf('%') + 1)..^AssetBundle.Ending.Length];
        return name.EndsWith(ZVUIManager.WINDOW_END, StringComparison.Ordinal) && !bundle.Contents.Assets.Contains(name);
    }

    static IEnumerable<string> MissingSprites(List<CheckedBundle> bundles)
    {
        var known = bundles.Where(static bundle => bundle.File.Package == AtlasPackage)
            .SelectMany(static bundle => bundle.Contents.Sprites)
            .ToHashSet();
        if (known.Count == 0) return [];            // content without any atlas leaves them to others
        return from bundle in bundles
               from use in bundle.Contents.AtlasUses
               where !known.Contains(AtlasKey(use.Atlas, use.Sprite))
               select $"{bundle.Source}: {use.Place}: the atlas \"{use.Atlas}\" has no sprite \"{use.Sprite}\"";
    }

    /// <summary>The client finds an atlas without regard to case, but not its sprites.</summary>
    static string AtlasKey(string atlas, string sprite) => $"{atlas.ToLowerInvariant()}/{sprite}";

    /// <summary>Returns the bundle's Contents as JSON.</summary>
    static byte[] Check(byte[] bytes, AssetFolder builtIn)
    {
        using var source = new ZipSource(new MemoryStream(bytes), "bundle");
        var bundle = new AssetFolder(source, isBundle: true);
        var check = new BundleCheck(bundle, builtIn);
        if (check.FindMistakes() is [_, ..] mistakes) throw new FormatException(string.Join("\n  ", mistakes));
        // A file counts under the name of its first kind: "a.template.json" is the asset "a", though it can also be read as a text.
        var names = bundle.Files.DistinctBy(file => file.Name).Select(file => file.ShortName.ToLowerInvariant()).Distinct();
        var sprites = bundle.Files.Where(static file => file.Kind.Type == typeof(SpriteAtlas))
            .SelectMany(static file => AtlasFile.NamesIn(file).Select(name => AtlasKey(file.ShortName, name)));
        return JsonSerializer.SerializeToUtf8Bytes(new Contents([.. names], [.. sprites], [.. check.AtlasUses]));
    }
}
