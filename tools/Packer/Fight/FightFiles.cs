/*
 * Finds the layers' sources, reads the fight bundles and the resource lists, and appends up to two
 * made files to the caller's list. The bundles must be in that list already, because both files
 * are worked out from them. The local Add runs each maker through the workshop.
 */
using Packer.Bundles;
using Packer.Making;
using Packer.Publishing;
using ZorvGame;

namespace Packer.Fight;

/// <summary>
/// Makes the two files of the fight game that describe its bundles, and so come after them: the resource
/// list and the container of the tables.
/// </summary>
static class FightFiles
{
    /// <summary>Adds both to the packages' files, as far as the layers have sources for them.</summary>
    public static void AddTo(List<PackageFile> files, string[] layers, PackageRules rules, Workshop workshop)
    {
        string[] lists = [.. layers.Select(layer => Path.Combine(layer, ResourceList.File)).Where(File.Exists)];
        string[] tables = [.. layers.Select(layer => Path.Combine(layer, TableContainer.Folder)).Where(Directory.Exists)];
        if (lists is [] && tables is []) return;

        // Read before anything is added, so the new resource list isn't taken for one of the
        // bundles it describes.
        var bundles = FightBundle.AllIn(files, workshop);
        var resources = ResourceList.Read(lists, bundles);
        var bundleTables = SharedBundles.MakeTables(bundles, resources);
        if (lists is [.., var lastList])
        {
            var list = ResInfosResource.Describe();
            var bytes = ResInfosResource.Write(resources);
            Add(ResInfo.PKG_NAME, list.GetAssetPath() + ".assetbundle", lastList, MadeFile.Md5Of(bytes),
                _ => BundleMaker.Pack([new(list.strName + ".bytes", bytes)]));
        }
        if (tables is [] && bundleTables is []) return;
        HashSet<int> ids = [.. resources.Select(resource => resource.nResID)];
        // The container's job gets the bundle tables and ids from memory, not from files, so the
        // digest must carry them: a changed id then gives the maker another name.
        var inputs = string.Join('\n', [.. tables, .. bundleTables.Select(table => table.Text), string.Join(',', ids)]);
        // First() finds a source, since lists and tables can't both be empty here.
        Add("static_files", CsvListResource.FileName, tables.Concat(lists).First(), Stamp.Digest(inputs), job =>
            TableContainer.Make([.. tables.Select(job.Uses)], bundleTables, new ResourceChecks(ids)));

        void Add(string package, string name, string source, string digest, Func<Job, byte[]> make)
        {
            // A file that the package already has under this name takes precedence.
            if (files.Exists(file => file.Package == package && file.Name == PackageFile.NameOf(name))) return;
            var maker = new Maker($"{name} {digest}", job => job.Write(Path.GetFileName(name), make(job)))
            {
                GetVersion = static () => Maker.VersionOf<CsvMgr>(),
            };
            // The job writes under the bare file name, so the full name with its folders is put
            // back here.
            files.Add(PackageFile.From(package, workshop.Make(maker, source, "")[0] with { Name = name },
                rules.For(package, name), workshop));
        }
    }
}
