using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Client.Common.Files;
using Packer.Bundles;
using Packer.Making;
using Protocol.Files;

namespace Packer.Publishing;

/// <summary>
/// Turns the content into what clients download: every file by itself, an archive for each package, the copies that come with the
/// client, and meta.json, which names the archives. The same content gives the same bytes, and only what has changed is written.
/// </summary>
public static class Publisher
{
    /// <summary>The folder of the output that a client is given as its streaming assets.</summary>
    public const string ShippedFolder = "shipped";

    const string MetaFile = "meta.json";

    /// <summary>How often the content may change while it is being packed. The first start takes minutes, in which people edit.</summary>
    const int MaxRepeats = 5;

    /// <summary>Remembers what went into each archive, so that an unchanged one isn't packed again.</summary>
    const string ArchivesFile = "archives.json";

    /// <summary>How long a replaced archive stays. Only a start fetches archives, and they are much larger than most edits.</summary>
    static readonly TimeSpan s_longestStart = TimeSpan.FromHours(1);

    static readonly string[] s_compressed = [".lua", ".assetbundle", .. BundleMaker.CompressedEndings];

    /// <summary>A FormatException tells the mistakes in the content, each with its file; the output is untouched then.</summary>
    public static Published Publish(PublishOptions options)
    {
        for (var repeats = 0; ; repeats++)
        {
            try
            {
                return PublishOnce(options);
            }
            catch (Exception error) when (repeats < MaxRepeats && OutdatedFileException.IsCauseOf(error))
            {
                // What has been made so far is in the cache, so the next try is short.
            }
        }
    }

    static Published PublishOnce(PublishOptions options)
    {
        if (Array.Find(options.Layers, layer => !Directory.Exists(layer)) is { } missing)
            throw new DirectoryNotFoundException($"There is no content folder {missing}");
        var workshop = new Workshop(options.Cache, options.Warn, options.SpareCache ?? Workshop.SpareCache)
        {
            LeavesOutBroken = options.LeavesOutBroken,
            Made = options.Progress is { } tell ? new Tally(PackageSources.List(options.Layers), tell).Add : null,
        };
        var rules = PackageRules.Read(options.Layers);
        var files = PackageSources.Gather(options.Layers, rules, workshop);
        BundleRules.Check(files, options.ResourceFolders, workshop);
        if (options.ShipsAll) files = files.ConvertAll(Shipped);
        files.ForEach(StorePack.Check);
        var packages = files.ToLookup(file => file.Package);

        using var target = new OutFolder(options.Out);
        foreach (var file in options.ShipsAll ? [] : files)
        {
            var path = $"file/{file.Package}/{file.Key}.{PackageFile.TimestampOf(file.Download.Md5)}";
            if (!target.Keep(path, file.Download.Size)) target.Write(path, file.Download.Read());
        }
        var entries = WriteArchives(target, packages, rules, options);
        ShippedFiles.Write(target, packages, entries, options, workshop);

        // The meta comes last and old files go after it, so that no list ever names a missing file. Running games have older lists.
        var meta = Bytes(new JsonObject
        {
            ["version"] = rules.Version,
            ["base_version"] = rules.BaseVersion,
            ["reload_flag"] = options.ReloadFlag,
            ["url"] = options.ArchivesUrl,
            ["url_bak"] = options.ArchivesBackupUrl,
            ["pkg"] = entries,
        });
        target.Write(MetaFile, meta);
        target.Sweep("file", options.LongestGame);
        target.Sweep("pkg", options.LongestGame < s_longestStart ? options.LongestGame : s_longestStart);
        target.Sweep(ShippedFolder, TimeSpan.Zero);
        return new(meta, files.Count, workshop.Runs, target.Changes);
    }

    /// <summary>Whether this user may publish into the folder, which is made if it is missing.</summary>
    public static bool CanWrite(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return !NoAccess.To(folder);
        }
        catch (Exception error) when (NoAccess.Caused(error))
        {
            return false;
        }
    }

    /// <summary>Reads what an earlier call of Publish has left in a folder, for a server that now has another address.</summary>
    public static Published ReadPublished(string folder, string url)
    {
        var meta = JsonNode.Parse(File.ReadAllBytes(Path.Combine(folder, MetaFile)))!.AsObject();
        foreach (var key in (string[])["url", "url_bak"]) meta[key] = url.TrimEnd('/') + new Uri((string)meta[key]!).AbsolutePath;
        return new(Bytes(meta), Files: 0, Made: 0, Changes: 0);
    }

    /// <summary>
    /// The file when a copy of everything comes with the client. The archives then hold nothing but their packages' lists: a client still
    /// fetches them on the data of another version. And as these lists differ from those of full archives, a client that has no copies
    /// fetches the full ones.
    /// </summary>
    static PackageFile Shipped(PackageFile file) =>
        file with { Rule = file.Rule with { Archive = false, Ship = file.Rule.Ship == Shipping.None ? Shipping.Copy : file.Rule.Ship } };

    internal static byte[] Bytes(JsonNode json) => Encoding.UTF8.GetBytes(json.ToJsonString());

    internal static JsonNode Listing(PackageFile file) =>
        new JsonObject { ["size"] = file.Download.Size, ["ts"] = PackageFile.TimestampOf(file.Download.Md5), ["md5"] = file.Download.Md5 };

    /// <summary>Returns the meta's entry of each package.</summary>
    static JsonObject WriteArchives(OutFolder target, ILookup<string, PackageFile> packages, PackageRules rules, PublishOptions options)
    {
        JsonObject before = ReadArchives(target), now = [], entries = [];
        foreach (var package in packages)
        {
            var inside = package.Where(file => file.Rule.Archive).ToArray();
            var list = Bytes(new JsonObject
            {
                ["url"] = options.FilesPath,
                ["url_bak"] = options.FilesBackupPath,
                ["file_list"] = new JsonObject(package.Select(file => KeyValuePair.Create(file.Key, (JsonNode?)Listing(file)))),
                // Clients fetch an archive only when its list has changed, so a file that moves into the archive must change the list.
                ["packed"] = Stamp.Digest(string.Join('/', inside.Select(file => file.Key))),
            });
            var listMd5 = MadeFile.Md5Of(list);
            string PathOf(JsonNode entry) => $"pkg/{package.Key}/{package.Key}.{rules.BaseVersion}.zip.{entry["ts"]}";

            if (before[listMd5] is not { } entry || !target.Keep(PathOf(entry), (int)entry["size"]!))
            {
                var archive = Pack(package.Key, inside, list);
                string md5 = MadeFile.Md5Of(archive), timestamp = PackageFile.TimestampOf(md5).ToString(CultureInfo.InvariantCulture);
                entry = new JsonObject { ["md5"] = md5, ["size"] = archive.Length, ["ts"] = timestamp, ["op_md5"] = listMd5 };
                target.Write(PathOf(entry), archive);
            }
            now[listMd5] = entry.DeepClone();
            entries[package.Key] = entry.DeepClone();
        }
        target.Write(ArchivesFile, Bytes(now));
        return entries;
    }

    static JsonObject ReadArchives(OutFolder target)
    {
        try
        {
            return target.Read(ArchivesFile) is { } bytes && JsonNode.Parse(bytes) is JsonObject known ? known : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    static byte[] Pack(string package, PackageFile[] files, byte[] list)
    {
        var entries = files.Select(file => KeyValuePair.Create(file.Key, file.Download.Read())).Append(new($"op_{package}.json", list));
        var stored = files.Where(file => file.Download != file.Installed || s_compressed.Contains(Path.GetExtension(file.Name)))
            .Select(file => file.Key).ToHashSet();
        return Archive.Pack(entries.OrderBy(entry => entry.Key, StringComparer.Ordinal), stored.Contains);
    }
}
