using System.Text;
using Packer.Making;
using Protocol.Files;
using ZorvGame;

namespace Packer.Fight;

/// <summary>
/// Makes the container of the battle tables from their source files; content/fight/tables/README.md gives the rules.
/// All mistakes of a run come out in one FormatException. It touches no state of a running client, so any thread may call.
/// </summary>
static class TableContainer
{
    /// <summary>Where the source files lie, below the content.</summary>
    public const string Folder = "fight/tables";

    /// <summary>After a mistake the old container stays as it was.</summary>
    public static void Write(string folder, string target)
    {
        var container = Make(folder);
        Directory.CreateDirectory(target);
        WholeFile.Write(Path.Combine(target, CsvListResource.FileName), container);
    }

    public static byte[] Make(string folder) => Make([folder], [], null);

    /// <summary>A row of a later folder replaces the rows of the same key in earlier ones.</summary>
    /// <param name="made">Tables that the packer has derived.</param>
    public static byte[] Make(string[] folders, SourceFile[] made, ResourceChecks? resources)
    {
        var mistakes = new Mistakes();
        return Make([.. folders.Select(folder => FilesIn(folder, mistakes)), made], checkReferences: true, mistakes, resources);
    }

    /// <summary>Files of one name are joined in the given order.</summary>
    public static byte[] Make(IEnumerable<SourceFile> files, bool checkReferences) => Make([files], checkReferences, new Mistakes(), null);

    /// <summary>Puts tables' texts into the container's frame, in the given order.</summary>
    public static byte[] Join(IReadOnlyCollection<(eAllCSV Id, byte[] Text)> entries)
    {
        var bytes = new MemoryStream();
        var stream = new JGameStream(bytes);
        stream.WriteInt(entries.Count);
        foreach (var (id, text) in entries)
        {
            stream.WriteInt((int)id);
            stream.WriteInt(text.Length);
            stream.Write(text);
        }
        return bytes.ToArray();
    }

    static byte[] Make(IEnumerable<SourceFile>[] layers, bool checkReferences, Mistakes mistakes, ResourceChecks? resources)
    {
        var registry = CsvMgr.CreateDetached();
        var tables = registry.m_mapCSV.Select(entry => new SourceTable((eAllCSV)entry.Key, entry.Value!)).ToDictionary(table => table.Id);
        foreach (var (layer, file) in layers.SelectMany((files, layer) => files.Select(file => (layer, file))))
        {
            if (tables.Values.FirstOrDefault(table => table.Name + ".csv" == Path.GetFileName(file.Path)) is { } table)
                table.Append(file, layer, mistakes);
            else mistakes.Add(file.Path, 0,
                "there is no such table; a file is NAME.csv, with one of "
                    + $"{string.Join(", ", tables.Values.Select(known => known.Name).Order(StringComparer.Ordinal))}");
        }
        foreach (var table in tables.Values) new RowChecks(table, mistakes).Run();
        if (checkReferences) new ReferenceChecks(tables, mistakes).Run();
        resources?.Run(tables, mistakes);
        mistakes.ThrowIfAny();

        List<(eAllCSV, byte[])> entries = [];
        foreach (var table in tables.Values.Where(table => table.FirstPath != null).OrderBy(table => table.Id))
        {
            entries.Add((table.Id, table.ToBytes()));
            // The client's own reader has the last word; each table is read by itself, so that a complaint can name its file.
            foreach (var line in TableLog.Collect(() => CsvListResource.ReadInto(registry, Join([entries[^1]]))))
                mistakes.Add(table.FirstPath!, 0, $"the client's reader reports: {line}");
        }
        mistakes.ThrowIfAny();
        return Join(entries);
    }

    /// <summary>Every file at any depth, in the order of their paths, except hidden files and notes (.md).</summary>
    static List<SourceFile> FilesIn(string folder, Mistakes mistakes)
    {
        List<SourceFile> files = [];
        var paths = FolderWalk.Files(folder).Where(static file => file.Extension != ".md").Select(static file => file.FullName);
        foreach (var path in paths.OrderBy(path => path.Replace('\\', '/'), StringComparer.Ordinal))
        {
            var bytes = File.ReadAllBytes(path);
            if (!System.Text.Unicode.Utf8.IsValid(bytes)) mistakes.Add(path, 0, "it is not UTF-8; save it again in that encoding");
            files.Add(new SourceFile(path, Encoding.UTF8.GetString(bytes)));
        }
        return files;
    }
}
