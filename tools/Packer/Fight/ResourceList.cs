using System.Globalization;
using Client.Resources.Dependent;
using ZorvGame;

namespace Packer.Fight;

/// <summary>Reads the source of the resource list, which gives ids and paths, and derives the rest of each record.</summary>
static class ResourceList
{
    /// <summary>Where the source lies, below the content.</summary>
    public const string File = "fight/resources.csv";

    /// <summary>Joins the files. All mistakes come out in one FormatException.</summary>
    public static List<ResInfo> Read(string[] paths, List<FightBundle> bundles)
    {
        var mistakes = new Mistakes();
        var byName = bundles.Where(bundle => bundle.File.Package != DPResMgr.DPBaseAssetPkg).ToLookup(bundle => bundle.File.Name);
        HashSet<int> ids = [];
        HashSet<string> names = [];
        List<ResInfo> records = [];
        foreach (var path in paths)
        {
            List<string>? columns = null;
            foreach (var (line, cells) in new CsvLines(new SourceFile(path, System.IO.File.ReadAllText(path)), mistakes).Read())
            {
                if (columns == null)
                {
                    columns = cells.ConvertAll(cell => cell.Trim());
                    continue;
                }
                var record = new ResInfo { strUrl = Cell(nameof(ResInfo.strUrl)), strName = Cell(nameof(ResInfo.strName)) };
                int.TryParse(Cell(nameof(ResInfo.nResID)), CultureInfo.InvariantCulture, out record.nResID);
                if (Complete(record) is { } mistake) mistakes.Add(path, line, mistake);
                else records.Add(record);

                string Cell(string column) => cells.ElementAtOrDefault(columns.IndexOf(column))?.Trim() ?? "";
            }
        }
        mistakes.ThrowIfAny();
        return records;

        string? Complete(ResInfo record)
        {
            if (record.strName == "") record.strName = record.strUrl[(record.strUrl.LastIndexOf('/') + 1)..];
            var name = record.strName;
            record.iType = ResInfo.PrefixString2Type(name);
            if (record.nResID < 1) return "nResID: it must be a whole number above 0";
            if (!ids.Add(record.nResID)) return $"nResID: {record.nResID} is taken";
            if (record.strUrl.Any(char.IsUpper)) return "strUrl: it must be in lower case";
            if (!names.Add(name)) return $"strUrl: the name \"{name}\" is taken";
            if (record.iType == ResType.None || ResType.ClassOf(record.iType) == null)
                return $"strUrl: the beginning of \"{name}\" gives no type that can be loaded; "
                    + "use one such as mo_, fx_, panel_, icon_, snd_ or sd_";
            if (byName[record.GetAssetBundlePath()].FirstOrDefault() is not { } bundle)
                return $"strUrl: there is no folder {record.GetAssetPath()}.bundle "
                    + $"in the package \"{ResInfo.PKG_NAME}\" or \"{DPResMgr.DPPrefabPkg}\"";
            record.m_size = bundle.File.Installed.Size;
            return bundle.Assets.Contains(name) ? null : $"strUrl: {bundle.Source} holds no asset named \"{name}\"";
        }
    }
}
