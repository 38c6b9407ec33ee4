using System.Text;
using Client.Resources.Dependent;
using Engine.Content;
using Packer.Making;
using Packer.Publishing;
using ZorvGame;

namespace Packer.Fight;

/// <summary>A bundle of one of the fight game's three packages.</summary>
/// <param name="Assets">The names of its assets, in lower case.</param>
/// <param name="Needs">The file names of the bundles that its assets refer to.</param>
sealed record FightBundle(PackageFile File, string[] Assets, string[] Needs)
{
    public string Source => File.Installed.Source;

    /// <summary>Sorted by name.</summary>
    public static List<FightBundle> AllIn(List<PackageFile> files, Workshop workshop)
    {
        PackageFile[] bundles = [.. files.Where(IsFightBundle).OrderBy(file => file.Name, StringComparer.Ordinal)];
        HashSet<string> names = [.. bundles.Select(bundle => bundle.Name)];
        return Workshop.Each<PackageFile, FightBundle>(bundles, bundle =>
        {
            var description = workshop.Convert(bundle.Installed, "references", Describe, Maker.VersionOf<AssetBundle>());
            var lines = Encoding.UTF8.GetString(description.Read()).Split('\n');
            var assets = lines[0].Split('\t');
            var needs = lines[1..].Where(name => name != bundle.Name && names.Contains(name));
            return [new(bundle, assets, [.. needs])];
        });
    }

    static bool IsFightBundle(PackageFile file) =>
        file.Package is ResInfo.PKG_NAME or DPResMgr.DPPrefabPkg or DPResMgr.DPBaseAssetPkg
            && file.Name.EndsWith(AssetBundle.Ending, StringComparison.Ordinal);

    /// <summary>
    /// Describes a bundle in a text, which the workshop keeps. Its first line has the names of the assets, with tabs between them.
    /// Each further line has the file name of a bundle to which an asset may refer. All of it is in lower case.
    /// </summary>
    static byte[] Describe(byte[] bytes)
    {
        using var source = new ZipSource(new MemoryStream(bytes), "bundle");
        var files = new AssetFolder(source, isBundle: true).Files;
        var assets = string.Join('\t', files.Select(file => file.ShortName));
        var references = files.Where(file => file.Kind.HasReferences)
            .SelectMany(file => DataFile.Texts(file.ReadBytes()))
            .Where(AssetReference.LeadsOutside);
        var needs = references.Select(reference => reference[..reference.IndexOf(':')] + AssetBundle.Ending).Order(StringComparer.Ordinal);
        string[] lines = [assets, .. needs];
        return Encoding.UTF8.GetBytes(string.Join('\n', lines.Select(line => line.ToLowerInvariant()).Distinct()));
    }
}
