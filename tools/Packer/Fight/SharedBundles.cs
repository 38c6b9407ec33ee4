using ZorvGame;
using static Client.Resources.Dependent.DPResMgr;

namespace Packer.Fight;

/// <summary>Makes the two tables that tell DPResMgr which bundles of "basebundles" each bundle of "prefabbundles" needs.</summary>
static class SharedBundles
{
    /// <summary>None if both packages are empty. All mistakes come out in one FormatException.</summary>
    public static SourceFile[] MakeTables(List<FightBundle> bundles, List<ResInfo> resources)
    {
        Check(bundles);
        var shared = bundles.FindAll(bundle => bundle.File.Package != ResInfo.PKG_NAME);
        if (shared is []) return [];
        var ids = shared.Index().ToDictionary(entry => entry.Item.File.Name, entry => entry.Index + 1);
        return
        [
            Table<CsvAssetBundleList>("ABId,ABName,ABType,DependentIds,ResPath",
                from bundle in shared
                let file = bundle.File
                let type = file.Package == DPPrefabPkg ? HasDependencies : IsDependency
                let needs = string.Join(';', bundle.Needs.Select(name => ids[name]))
                select $"{ids[file.Name]},{file.Name},{type},{needs},{file.Package}/{file.Name}"),
            Table<CsvRes2AB>("assetName,ABId",
                from resource in resources
                where ids.ContainsKey(resource.GetAssetBundlePath())
                select $"{resource.GetAssetPath()},{ids[resource.GetAssetBundlePath()]}"),
        ];
    }

    static SourceFile Table<T>(string columns, IEnumerable<string> rows) =>
        new(typeof(T).Name + ".csv", string.Join('\n', rows.Prepend(columns)));

    static void Check(List<FightBundle> bundles)
    {
        var mistakes = new Mistakes();
        var byName = bundles.ToLookup(bundle => bundle.File.Name);
        foreach (var bundle in bundles)
        {
            var package = bundle.File.Package;
            if (byName[bundle.File.Name].First() is var twin && twin != bundle)
                Refuse($"{twin.Source} has the same path; the client tells bundles apart by that alone");
            if (package == DPPrefabPkg && bundle.Needs is [])
                Refuse($"it refers to no bundle of \"{DPBaseAssetPkg}\", so it belongs in \"{ResInfo.PKG_NAME}\"");
            if (package == ResInfo.PKG_NAME && bundle.Needs is [var first, ..])
                Refuse($"it refers to {first}, so it belongs in \"{DPPrefabPkg}\"");
            if (package != DPPrefabPkg) continue;
            foreach (var needed in bundle.Needs.Select(name => byName[name].First()))
            {
                if (needed.File.Package != DPBaseAssetPkg)
                    Refuse($"it refers to {needed.File.Name}, which must then lie in \"{DPBaseAssetPkg}\"");
                else if (needed.Needs is [var deeper, ..])
                    Refuse($"the client loads dependencies one level deep, but {bundle.File.Name} -> {needed.File.Name} -> {deeper}");
            }

            void Refuse(string text) => mistakes.Add(bundle.Source, 0, text);
        }
        mistakes.ThrowIfAny();
    }
}
