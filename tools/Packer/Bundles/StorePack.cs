using System.Text.Json;
using Client.Resources.Packs;
using Engine.Content;
using Packer.Publishing;

namespace Packer.Bundles;

/// <summary>
/// Writes the asset pack that a store would deliver with the client: one file of bundles for each package, and their index.
/// </summary>
static class StorePack
{
    const string Folder = $"{Publisher.ShippedFolder}/packs/{GooglePackConfig.TargetPackName}/";

    public static void Write(OutFolder target, IEnumerable<PackageFile> files)
    {
        var packs = files.Where(file => file.Rule.Ship == Shipping.Pack).GroupBy(file => file.Package)
            .Select(package => WritePackage(target, package)).ToArray();
        if (packs.Length > 0)
            target.Write(Folder + GooglePackConfig.AssetsConfig,
                JsonSerializer.SerializeToUtf8Bytes(new GooglePackConfig.AssetConfig(packs)));
    }

    /// <summary>Throws a FormatException for a file that the client wouldn't look for in the pack.</summary>
    public static void Check(PackageFile file)
    {
        if (file.Rule.Ship == Shipping.Pack
            && !(file.Name.EndsWith(AssetBundle.Ending, StringComparison.Ordinal) && GooglePackConfig.Packages.Contains(file.Package)))
            throw new FormatException(
                $"{file.Installed.Source}: \"ship\": \"pack\" takes only bundles of the packages "
                    + $"{string.Join(", ", GooglePackConfig.Packages)}");
    }

    static GooglePackConfig.AssetPack WritePackage(OutFolder target, IGrouping<string, PackageFile> package)
    {
        var joined = new MemoryStream();
        var assets = new List<GooglePackConfig.AssetInfo>();
        foreach (var file in package)
        {
            var path = file.Name.Replace('%', '@');
            assets.Add(new(path, joined.Length, file.Installed.Size));
            // The fight game's own loader asks without the ending.
            if (package.Key == "fightgame") assets.Add(assets[^1] with { path = path[..^AssetBundle.Ending.Length] });
            joined.Write(file.Installed.Read());
        }
        var key = GooglePackConfig.GetPackName("", package.Key);
        target.Write(Folder + key, joined.ToArray());
        return new(key, [.. assets]);
    }
}
