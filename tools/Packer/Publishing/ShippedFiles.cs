using System.IO.Hashing;
using System.Text.Json.Nodes;
using Client.Resources.Update;
using Packer.Bundles;
using Packer.Making;

namespace Packer.Publishing;

/// <summary>Writes the copies that come with the client, and the three manifests that tell it of them.</summary>
static class ShippedFiles
{
    const string Folder = Publisher.ShippedFolder + "/AssetSvr/Android/";

    /// <summary>The one manifest without a CRC: damage in it only makes the client fetch an archive.</summary>
    const string PackageList = "asset_info_pkg.json";

    /// <param name="entries">The meta's entry of each package.</param>
    public static void Write(OutFolder target, ILookup<string, PackageFile> packages, JsonNode entries, PublishOptions options,
        Workshop workshop)
    {
        var shipping = packages.Where(package => package.Any(IsShipped)).ToArray();
        foreach (var file in shipping.SelectMany(package => package).Where(file => file.Rule.Ship is Shipping.Copy or Shipping.Zip))
        {
            var copy = file.Rule.Ship == Shipping.Zip ? PackageFile.Zip(file.Installed, file.Name, workshop) : file.Installed;
            target.Write($"{Folder}{file.Package}/{NameOf(file).Replace('%', '@')}", copy.Read());
        }
        StorePack.Write(target, shipping.SelectMany(package => package));
        Write("asset_info_file_utility.json", Keyed(shipping, package => package.Key, package =>
            Keyed(package.Where(IsShipped), file => NameOf(file) + file.Key[file.Name.Length..], Record)));

        // A client never fetches the archive of a package that these two name, so they name only those
        // whose archive would bring nothing more.
        var whole = Array.FindAll(shipping, package => package.All(file => IsShipped(file) || !file.Rule.Archive));
        Write(PackageList, new JsonObject
        {
            ["pkg"] = new JsonObject(whole.Select(package => KeyValuePair.Create(package.Key, entries[package.Key]?.DeepClone())))
        });
        Write("svr_file_list_utility.json", new JsonObject
        {
            ["url"] = options.FilesPath,
            ["url_bak"] = options.FilesBackupPath,
            ["pkg"] = Keyed(whole, package => package.Key, package => Keyed(package, file => file.Key, Publisher.Listing)),
        });

        void Write(string name, JsonNode json)
        {
            var bytes = Publisher.Bytes(json);
            target.Write(Folder + name, bytes);
            if (name != PackageList) target.Write(Folder + name + ManifestFile.SumEnding, Crc32.Hash(bytes));
        }
    }

    static JsonNode Record(PackageFile file)
    {
        var record = new JsonObject { ["size"] = file.Download.Size, ["md5"] = file.Download.Md5 };
        if (file.Installed.Md5 != file.Download.Md5) record["stored_md5"] = file.Installed.Md5;
        return record;
    }

    static bool IsShipped(PackageFile file) => file.Rule.Ship != Shipping.None;

    static string NameOf(PackageFile file) => file.Rule.Ship == Shipping.Zip ? file.Name + ".zip" : file.Name;

    /// <summary>A dictionary in the form of the client's manifests.</summary>
    static JsonObject Keyed<T>(IEnumerable<T> items, Func<T, string> key, Func<T, JsonNode> value) => new()
    {
        ["keys"] = new JsonArray([.. items.Select(item => (JsonNode)key(item))]),
        ["values"] = new JsonArray([.. items.Select(value)]),
    };
}
